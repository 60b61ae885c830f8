/*
 * A tool block is "```tool", a line feed, YAML and a closing fence. The lines of the YAML are indented, begin with a name or
 * part documents, so nothing that a web page in it says can end it: only a line that can't be its own does. That is the
 * fence, to which models also glue their next words. Or they glue the fence to the last value.
 */
import { skipLineBreak } from './lines';
import { matchEnd, matchFrom, type Stretch } from './spans';

export const TOOL_BLOCK_OPENER = '```tool\n';

const OWN_LINE = String.raw`\s|[a-z][\w-]*:|---\n|$`;
/** At the end of a growing answer this may still become a line of the YAML, or the fence of a block of code. */
const BEGUN_LINE = /(?:[a-z][\w-]*|`{1,2}|`{4,5}|-{1,3})$/y;
/** A longer fence and the name of a language would begin a block of code. */
const CLOSING_FENCE = /```(?!`{0,2}[a-z][\w+#-]{0,23}[ \t]*(?:\r?\n|$))/y;
/** A quoted value has to end before its fence. */
const VALUE_BEFORE_FENCE =
  /^(?:[\s.-].*|[\w-]+: (?:"[^"\\]*(?:\\.[^"\\]*)*"|'[^']*(?:''[^']*)*'|(?!["'])\S.*))(?=```(?![a-z][\w+#-]*$))/;

/** The position of the fence that is glued to the last of these lines, or -1. */
function findGluedFence(text: string, start: number, end: number): number {
  let lineEnd = end;
  while (lineEnd > start) {
    const lineStart = text.lastIndexOf('\n', lineEnd - 2) + 1;
    const line = text.slice(lineStart, lineEnd).trimEnd();
    if (line) {
      const value = VALUE_BEFORE_FENCE.exec(line);
      return value ? lineStart + value[0].length : -1;
    }
    lineEnd = lineStart;
  }
  return -1;
}

/** The position of the fence that ends the YAML, or of what follows if there is none; -1 while it is open. */
function findBodyEnd(text: string, bodyStart: number, indent: string, isGrowing: boolean): number {
  // The entries of a list may stand as far left as its name.
  const isList = matchFrom(/\n- |```/g, text, bodyStart)?.[0] === '\n- ';
  const foreignLine = new RegExp(`\\n(?:${indent})?(?!${OWN_LINE}${isList ? '|- ' : ''})`, 'g');
  for (let line = matchFrom(foreignLine, text, bodyStart - 1); line; line = foreignLine.exec(text)) {
    const lineStart = matchEnd(line);
    if (isGrowing && matchFrom(BEGUN_LINE, text, lineStart)) return -1;
    if (matchFrom(CLOSING_FENCE, text, lineStart)) return lineStart;
    const glued = findGluedFence(text, bodyStart, line.index + 1);
    if (glued !== -1) return glued;
    if (text.startsWith('<', lineStart) || text.startsWith(TOOL_BLOCK_OPENER, lineStart)) return lineStart;
  }
  return isGrowing ? -1 : findGluedFence(text, bodyStart, text.length);
}

export function findToolBlock(text: string, start: number, isGrowing: boolean): Stretch {
  const bodyStart = start + TOOL_BLOCK_OPENER.length;
  const before = text.slice(text.lastIndexOf('\n', start) + 1, start);
  const bodyEnd = findBodyEnd(text, bodyStart, before.trim() ? '' : before, isGrowing);
  if (bodyEnd === -1) return { start, bodyStart, bodyEnd: text.length, end: text.length, isOpen: true };
  const isClosed = text.startsWith('```', bodyEnd) && !text.startsWith(TOOL_BLOCK_OPENER, bodyEnd);
  const end = isClosed ? skipLineBreak(text, bodyEnd + 3) : bodyEnd;
  return { start, bodyStart, bodyEnd, end, isOpen: false };
}
