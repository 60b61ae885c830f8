/** A stretch of text from an opener through its closer. */
export type Span = { start: number; end: number; body: string };

/** A stretch of an answer that some sign begins and another one ends. `isOpen`: the answer ends before it does. */
export type Stretch = { start: number; bodyStart: number; bodyEnd: number; end: number; isOpen: boolean };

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
export function findSpans(text: string, opener: RegExp, closer: RegExp): Span[] {
  const spans: Span[] = [];
  let open = matchFrom(opener, text, 0);
  while (open) {
    const close = matchFrom(closer, text, matchEnd(open));
    if (!close) break;
    spans.push({ start: open.index, end: matchEnd(close), body: text.slice(matchEnd(open), close.index) });
    open = matchFrom(opener, text, matchEnd(close));
  }
  return spans;
}

export function removeSpans(text: string, opener: RegExp, closer: RegExp): string {
  let rest = '';
  let position = 0;
  for (const { start, end } of findSpans(text, opener, closer)) {
    rest += text.slice(position, start);
    position = end;
  }
  return rest + text.slice(position);
}
