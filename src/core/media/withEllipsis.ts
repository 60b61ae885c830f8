const ELLIPSIS = '...';

/** Cuts a longer text to exactly `maxLength` characters, the dots included. */
export function withEllipsis(text: string, maxLength: number): string {
  return text.length <= maxLength ? text : text.slice(0, maxLength - ELLIPSIS.length) + ELLIPSIS;
}
