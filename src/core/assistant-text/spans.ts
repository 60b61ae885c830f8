/** A stretch of text from an opener through its closer. */
export type Span = { start: number; end: number; body: string };

/** Searches with a global or sticky pattern from a position, wherever its last search stopped. */
export function matchFrom(pattern: RegExp, text: string, from: number): RegExpExecArray | null {
  pattern.lastIndex = from;
  return pattern.exec(text);
}

export function matchEnd(match: RegExpExecArray): number {
  return match.index + match[0].length;
}

/**
 * Pairs each opener with the nearest closer after it; both patterns are global.
 *
 * One lazy pattern (`open.*?close`) would read the rest of the text again for every opener that never closes.
 * This walk ends at the first such opener, since no later one can have a closer either.
 */
export function findSpans(
  text: string,
  opener: RegExp,
  closer: RegExp,
): { spans: Span[]; unclosed: RegExpExecArray | null } {
  const spans: Span[] = [];
  let open = matchFrom(opener, text, 0);
  while (open) {
    const close = matchFrom(closer, text, matchEnd(open));
    if (!close) break;
    spans.push({ start: open.index, end: matchEnd(close), body: text.slice(matchEnd(open), close.index) });
    open = matchFrom(opener, text, matchEnd(close));
  }
  return { spans, unclosed: open };
}

/** The text without the given ranges, which may overlap and come in any order. */
export function removeRanges(text: string, ranges: readonly { start: number; end: number }[]): string {
  let kept = '';
  let position = 0;
  for (const { start, end } of [...ranges].sort((a, b) => a.start - b.start)) {
    if (start > position) kept += text.slice(position, start);
    position = Math.max(position, end);
  }
  return kept + text.slice(position);
}

export function removeSpans(text: string, opener: RegExp, closer: RegExp): string {
  return removeRanges(text, findSpans(text, opener, closer).spans);
}
