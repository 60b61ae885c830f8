export type TextRun = { kind: 'text'; text: string } | { kind: 'url'; text: string; href: string };

/** An address runs to the next white space, so punctuation right after it belongs to it. */
const WEB_ADDRESS = /(https?:\/\/\S+)/;

export function splitPlainTextUrls(text: string): TextRun[] {
  // Splitting on a group leaves the addresses at the odd positions.
  return text
    .split(WEB_ADDRESS)
    .map((run, index): TextRun =>
      index % 2 === 1 ? { kind: 'url', text: run, href: run } : { kind: 'text', text: run },
    )
    .filter((run) => run.text !== '');
}
