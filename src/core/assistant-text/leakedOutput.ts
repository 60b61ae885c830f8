import { skipLineBreak } from './lines';
import { matchEnd, matchFrom } from './spans';

const HEADER = /(?:[ \t]*(?:\r\n|[\r\n]))?[ \t]*output:\s*[\r\n]/iy;
const OPENING_FENCE_LINE = /[ \t]*```[^\r\n]*(?:\r\n|[\r\n])/y;
const CLOSING_FENCE = /[\r\n][ \t]*```/g;
const INDENTED_LINE = /[ \t][^\r\n]*/y;
const NON_EMPTY_LINE = /[^\r\n]+/y;

/** The position behind the "output:" section that a model wrote after a tool block ending at `blockEnd`, if any. */
export function skipLeakedOutput(text: string, blockEnd: number, isGrowing: boolean): number {
  const header = matchFrom(HEADER, text, blockEnd);
  if (!header) return blockEnd;
  const bodyStart = matchEnd(header);

  const opening = matchFrom(OPENING_FENCE_LINE, text, bodyStart);
  const closing = opening && matchFrom(CLOSING_FENCE, text, matchEnd(opening));
  if (closing) return skipLineBreak(text, matchEnd(closing));
  if (opening && isGrowing) return text.length;

  let end = bodyStart;
  for (let line = matchFrom(INDENTED_LINE, text, end); line; line = matchFrom(INDENTED_LINE, text, end)) {
    end = skipLineBreak(text, matchEnd(line));
  }
  if (end > bodyStart) return end;

  const line = matchFrom(NON_EMPTY_LINE, text, bodyStart);
  return line ? skipLineBreak(text, matchEnd(line)) : bodyStart;
}
