/** A composer's text may hold several that came from different places, with blank lines between them. */
const GAP = '\n\n';

/** A beginning counts, too: another device may go on with a text before this one knows that it is stored. */
function holds(text: string, other: string): boolean {
  return `${GAP}${text.trimStart()}`.includes(`${GAP}${other.trim()}`);
}

function joinTexts(first: string, second: string): string {
  if (holds(first, second)) return first;
  return holds(second, first) ? second : `${first}${GAP}${second}`;
}

/** Takes out a text that stands by itself, between blank lines or alone. */
function withoutPart(text: string, part: string): string {
  if (!part.trim()) return text;
  return `${GAP}${text}${GAP}`.replace(`${GAP}${part}${GAP}`, () => GAP).slice(GAP.length, -GAP.length);
}

/** Repeats in `text` the change of a part that went `from` one state `to` another. What else has changed stays. */
export function withTextChange(text: string, from: string, to: string): string {
  if (from === to) return text;
  return text === from ? to : joinTexts(withoutPart(text, from), to);
}
