/**
 * Returns the composer text that remains after `sent` went out: what was typed after it, or all if it was rewritten. A
 * draft from elsewhere may have come before it meanwhile.
 */
export function withoutSentText(text: string, sent: string): string {
  for (let at = text.indexOf(sent); at >= 0; at = text.indexOf(sent, at + 1)) {
    const before = text.slice(0, at);
    const after = text.slice(at + sent.length).trimStart();
    if (/(?:^|\n\n)\s*$/.test(before)) return [before.trimEnd(), after].filter(Boolean).join('\n\n');
  }
  return text;
}

/** Joins texts that have to share one composer, without repeating any. */
export function joinDraftTexts(...texts: string[]): string {
  return [...new Set(texts.filter((text) => text.trim() !== ''))].join('\n\n');
}
