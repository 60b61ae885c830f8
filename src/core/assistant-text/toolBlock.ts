/*
 * A tool block is "```tool", a line feed, YAML and a closing fence. A web page in the YAML may hold fences too, but its
 * lines are indented. So only a line that isn't indented, has no key and separates no documents can end the block.
 * Models may glue their next words to the closing fence, or the fence to the last value.
 */
import { skipLineBreak } from './lines';
import { matchEnd, matchFrom, type Stretch } from './spans';

export const TOOL_BLOCK_OPENER = '```tool\n';

/** A model that writes a tool into a list indents all of it. */
const INDENT = /[ \t]*/y;
const OWN_LINE = /[a-z][\w-]*:(?:[ \t]*\n)?|(?:---|\.{3})\n/y;
/** At the end of a growing answer this may still become a line of the YAML, or the fence of a block of code. */
const BEGUN_LINE = /(?:[a-z][\w-]*|`{1,2}|`{4,5}|[.-]{1,3})$/y;
/** A longer fence and the name of a language would begin a block of code. */
const CLOSING_FENCE = /```(?!`{0,2}[a-z][\w+#-]{0,23}[ \t]*$)/my;
/** A thought, or the next tool. */
const NEXT_MARKUP = /<\/?(?:think|thought|redacted_thinking)|```tool\n/iy;
/** A quoted value has to end before its fence. */
const VALUE_BEFORE_FENCE =
  /^[\w-]+: (?:"[^"\\]*(?:\\.[^"\\]*)*"|'[^']*(?:''[^']*)*'|(?!["'])\S.*)(?=```(?![a-z][\w+#-]*$))/;

/** The position of the fence that is glued to the last of these lines, or -1. */
function findGluedFence(text: string, start: number, end: number, hasOutput: boolean): number {
  let lineEnd = end;
  while (lineEnd > start) {
    const lineStart = text.lastIndexOf('\n', lineEnd - 2) + 1;
    const line = text.slice(lineStart, lineEnd).trimEnd();
    // Further lines of a value may hold fences: those of a page that the tool has read, or of a file that it writes.
    if (/^[\s.-]/.test(line)) return hasOutput && line.endsWith('```') ? lineStart + line.length - 3 : -1;
    if (line) {
      const value = VALUE_BEFORE_FENCE.exec(line);
      return value ? lineStart + value[0].length : -1;
    }
    lineEnd = lineStart;
  }
  return -1;
}

/** The position of the fence that ends the YAML, or of what follows if there is none; -1 while it is open. */
function findBodyEnd(text: string, bodyStart: number, isGrowing: boolean, neverClosed: Set<unknown>): number {
  const indent = matchFrom(INDENT, text, bodyStart)?.[0] ?? '';
  // What looked like the name of a language may be an answer of one word.
  const firstFence = () => text.indexOf('\n```', bodyStart) + 1 || -1;
  if (neverClosed.has(indent)) return firstFence();
  const outerLine = new RegExp(`\\n(?:${indent})?(?=\\S)`, 'g');
  let hasOutput = false;
  let isList = false;
  for (let line = matchFrom(outerLine, text, bodyStart - 1); line; line = outerLine.exec(text)) {
    const lineStart = matchEnd(line);
    // The entries of a list may stand as far left as its name.
    if (isList && text.startsWith('- ', lineStart)) continue;
    const own = matchFrom(OWN_LINE, text, lineStart);
    if (own) {
      hasOutput ||= own[0].startsWith('output:');
      isList = own[0].endsWith('\n') && text.startsWith(`${indent}- `, matchEnd(own));
      continue;
    }
    if (isGrowing && matchFrom(BEGUN_LINE, text, lineStart)) return -1;
    if (matchFrom(CLOSING_FENCE, text, lineStart)) return lineStart;
    const glued = findGluedFence(text, bodyStart, line.index + 1, hasOutput);
    if (glued !== -1) return glued;
    if (matchFrom(NEXT_MARKUP, text, lineStart)) return lineStart;
  }
  if (isGrowing) return -1;
  const glued = findGluedFence(text, bodyStart, text.length, hasOutput);
  if (glued !== -1) return glued;
  neverClosed.add(indent);
  return firstFence();
}

/** `neverClosed` holds the indents of tools that nothing ends in the rest of the text. */
export function findToolBlock(text: string, start: number, isGrowing: boolean, neverClosed: Set<unknown>): Stretch {
  const bodyStart = start + TOOL_BLOCK_OPENER.length;
  const bodyEnd = findBodyEnd(text, bodyStart, isGrowing, neverClosed);
  if (bodyEnd === -1) return { start, bodyStart, bodyEnd: text.length, end: text.length, isOpen: true };
  const isClosed = text.startsWith('```', bodyEnd) && !text.startsWith(TOOL_BLOCK_OPENER, bodyEnd);
  const end = isClosed ? skipLineBreak(text, bodyEnd + 3) : bodyEnd;
  return { start, bodyStart, bodyEnd, end, isOpen: false };
}
