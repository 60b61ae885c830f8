export const DEFAULT_DRAFT_TITLE = 'Draft';

const MAX_TITLE_LENGTH = 60;
const HALF_A_SURROGATE_PAIR = /[\uD800-\uDBFF]$/;

/** Returns the first non-blank line, cut to 60 UTF-16 units. */
export function deriveDraftTitle(promptText: string | null | undefined, fallback = DEFAULT_DRAFT_TITLE): string {
  const line = promptText?.trimStart().split('\n', 1)[0]?.trimEnd();
  if (!line) return fallback;
  if (line.length <= MAX_TITLE_LENGTH) return line;
  const cut = line.slice(0, MAX_TITLE_LENGTH - 1).replace(HALF_A_SURROGATE_PAIR, '');
  return `${cut.trimEnd()}…`;
}
