/**
 * Replaces the spans of a global pattern that ends in the group `(closer|$)`, and leaves an unclosed one as it is.
 * Running on to the end of the text keeps the search linear: a pattern that insisted on its closer would read
 * the rest of the text again for each of a thousand unclosed openers.
 */
export function replaceClosedSpans(text: string, pattern: RegExp, replacement: string): string {
  return text.replace(pattern, (span, closer: string) => (closer ? replacement : span));
}
