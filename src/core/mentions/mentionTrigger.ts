/** An "@" at the start or after white space, with the word that follows it up to the end of the text. */
type MentionTrigger = { startOffset: number; query: string };

export function detectMentionTrigger(text: string): MentionTrigger | undefined {
  const startOffset = text.lastIndexOf('@');
  if (startOffset < 0 || /\S/.test(text.charAt(startOffset - 1))) return undefined;
  const query = text.slice(startOffset + 1);
  return /\s/.test(query) ? undefined : { startOffset, query };
}

/** Only an "@" typed at the very end counts: not a pasted one, and not a letter typed further up before one. */
export function shouldOpenMentionSheetOnChange(previous: string, next: string): boolean {
  return next === `${previous}@` && detectMentionTrigger(next) !== undefined;
}

export function stripMentionTrigger(text: string): string {
  return text.slice(0, detectMentionTrigger(text)?.startOffset);
}
