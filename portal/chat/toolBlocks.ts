// Tool use appears in an answer as a `tool` fence with YAML. Texts are written as JSON strings, which YAML reads.

type SearchResult = { title: string; href: string; snippet: string };
type FetchedPage = { url: string; title?: string; text: string; statusCode: number };

/**
 * Puts the code between fence lines without escaping it. The tool blocks write each value as a
 * JSON string on one line, so a fence inside a value cannot start a line and end the block.
 */
export function codeBlock(language: string, code: string): string {
  return `\`\`\`${language}\n${code}\n\`\`\``;
}

export function searchBlock(term: string, results: SearchResult[]): string {
  const head = ['tool_name: websearch', `search_term: ${JSON.stringify(term)}`, 'output:', '  results:'];
  return codeBlock('tool', [...head, ...results.map(listItem)].join('\n'));
}

export function fetchBlock(pages: FetchedPage[]): string {
  const head = ['tool_name: webget', `url: ${JSON.stringify(pages[0]?.url)}`, 'output:', '  pages:'];
  return codeBlock('tool', [...head, ...pages.map(listItem)].join('\n'));
}

export function calculatorBlock(code: string, output: string): string {
  const lines = ['tool_name: python-calculator', `code: ${JSON.stringify(code)}`, `output: ${JSON.stringify(output)}`];
  return codeBlock('tool', lines.join('\n'));
}

/**
 * `output: null` keeps that key present beside `error`.
 */
export function failedCalculatorBlock(code: string, error: string): string {
  const lines = ['tool_name: python-calculator', `code: ${JSON.stringify(code)}`, `error: ${JSON.stringify(error)}`];
  return codeBlock('tool', [...lines, 'output: null'].join('\n'));
}

/**
 * The dash stands four spaces in and later fields six, so they line up with the first: `{ title:
 * 'A', href: 'b' }` gives `- title: "A"` with `href: "b"` under `title`.
 */
function listItem(fields: object): string {
  const lines = Object.entries(fields).map(([name, value]) => `${name}: ${JSON.stringify(value)}`);
  return `    - ${lines.join('\n      ')}`;
}
