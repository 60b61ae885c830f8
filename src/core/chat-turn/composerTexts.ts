/** Returns the composer text that remains after `sent` went out: what was typed after it, or all if it was rewritten. */
export function withoutSentText(text: string, sent: string): string {
  const typed = text.trimStart();
  return typed.startsWith(sent) ? typed.slice(sent.length).trimStart() : text;
}

/** Joins texts that have to share one composer, without repeating any. */
export function joinDraftTexts(...texts: string[]): string {
  return [...new Set(texts.filter((text) => text.trim() !== ''))].join('\n\n');
}
