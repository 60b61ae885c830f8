/** The vendor labels that `ModelEntry.operator` holds. */
export const ModelOperator = {
  OPENAI: 'OpenAI',
  XAI: 'xAI',
  DEEPSEEK: 'DeepSeek',
  GOOGLE: 'Google',
  LOCAL: 'OpenSource',
  TALVENOR: 'Talvenor AI',
  OSTREL: 'Ostrel',
  ANTHROPIC: 'Anthropic',
  MOONSHOT: 'Moonshot',
} as const;

/** The description texts that `ModelEntry.modelType` holds. */
export const ModelType = {
  Reasoning: 'AI for complex reasoning and analysis tasks',
  Coding: 'AI for code generation and programming assistance',
  Standard: 'AI for everyday tasks',
  Research: 'Specialized AI for research tasks',
  PII: 'AI for handling personally identifiable information securely',
  BETA: 'New AI technology for beta testing',
} as const;
