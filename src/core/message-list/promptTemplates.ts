function template(instruction: string, leadIn: string, placeholder: string): string {
  return `${instruction}\n\n${leadIn}: \n\n[${placeholder}]`;
}

/** What the empty chat's pills put into the composer. They address the model, and are English in every language. */
export const PROMPT_TEMPLATES = {
  code: template(
    'Write a clear, well-commented solution and explain it step by step. Follow best practices, and point out any ' +
      'common pitfalls and performance considerations.',
    'Here is the coding task that I need your help with',
    'Describe your coding task here, e.g., "Write a small function that sorts a list of numbers in ascending order"',
  ),
  explain: template(
    'Explain the following concept in simple, everyday words, using analogies or real-world examples. Break the ' +
      'explanation into clear steps, define the key terms, and mention related concepts.',
    'This is the concept that I would like to understand better',
    'Insert the concept that you want to have explained, e.g., "object-oriented programming"',
  ),
  creative: template(
    'Please write an engaging, descriptive piece of creative fiction with well-developed characters and vivid ' +
      'imagery. Give it a clear beginning, middle and end, and feel free to add unexpected twists, rich details and ' +
      'dialogue that bring the story to life.',
    'Here is what I would like you to write about for me',
    'Describe your writing request here, e.g., "Write a short story about a detective who solves a mystery in a ' +
      'futuristic city"',
  ),
};
