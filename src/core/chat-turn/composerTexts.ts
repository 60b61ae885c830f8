/** What is left in a composer once `sent` has gone out: what was typed behind it, or all when it was rewritten. */
export function withoutSentText(text: string, sent: string): string {
  const typed = text.trimStart();
  return typed.startsWith(sent) ? typed.slice(sent.length).trimStart() : text;
}

/** Texts that have to share one composer, each once. */
export function joinDraftTexts(...texts: string[]): string {
  return [...new Set(texts.filter((text) => text.trim() !== ''))].join('\n\n');
}
