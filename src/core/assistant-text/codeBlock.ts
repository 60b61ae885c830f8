import { matchEnd, matchFrom, type Stretch } from './spans';
import { TOOL_BLOCK_OPENER } from './toolBlock';

const FENCE_LENGTH = 3;
const INFO_LINE = /[^`\n]*\n|\w*$/y;
/** A block of code begins its line, perhaps in a quote or a list. */
const BEFORE_FENCE = /^(?:[ \t>]|(?:[-*+]|\d+[.)])[ \t])*$/;
/** A model may glue the YAML of a tool to its prose. */
const YAML_INFO = /^(?:ya?ml|tools)\s/;
/** A fence with a language's name is part of the code, as in a text about markdown. One with other words closes it. */
const CLOSING_FENCE = /(?<=^[ \t>]*)`{3,}(?!`|[ \t]*[a-z][\w+#-]{0,23}[ \t]*$)(?:[ \t]+$)?/my;
const MAX_EXTRA_INDENT = 3;
/** The key of a tool shows that the YAML is a tool's, whose page may hold fences. */
const FENCE_OR_TOOL_KEY = /`{3,}|^([ \t]*)(?:error|output|result|tool_name):/gm;
/**
 * Finds the fences that can end a tool's YAML. Those in a page that the tool has read are indented, and followed
 * neither by prose at the margin nor by a tool that begins with the same key.
 */
const fenceOutsidePage = (key: string, indent: string) =>
  new RegExp(`(?<=^(?!${indent}\\s)[ \\t]*)\`{3,}|(?<!\`)\`{3,}(?=tool\\n${key}|\\s*\\n[^\\s\`.-][^\\s:]*\\s)`, 'gm');

const columnOf = (text: string, position: number) => position - text.lastIndexOf('\n', position - 1) - 1;

/** The block of code that these backticks begin, if they do. What stands before `from` isn't shown. */
export function findCodeBlock(text: string, opener: RegExpExecArray, from: number): Stretch | undefined {
  const [fence] = opener;
  const start = opener.index;
  const infoLine = fence.length >= FENCE_LENGTH ? matchFrom(INFO_LINE, text, matchEnd(opener)) : null;
  if (!infoLine) return undefined;
  const column = columnOf(text, start);
  const before = text.slice(Math.max(from, start - column), start);
  if (!BEFORE_FENCE.test(before) && !YAML_INFO.test(infoLine[0])) return undefined;

  const bodyStart = matchEnd(infoLine);
  let runs = YAML_INFO.test(infoLine[0]) ? FENCE_OR_TOOL_KEY : /`{3,}/g;
  for (let run = matchFrom(runs, text, bodyStart); run; run = runs.exec(text)) {
    if (run[1] !== undefined) {
      runs = fenceOutsidePage(run[0], run[1]);
      runs.lastIndex = matchEnd(run);
      continue;
    }
    const closer = run[0].length >= fence.length ? matchFrom(CLOSING_FENCE, text, run.index) : null;
    const indent = closer ? columnOf(text, run.index) : 0;
    if (closer && indent <= column + MAX_EXTRA_INDENT) {
      return { start, bodyStart, bodyEnd: run.index - indent, end: matchEnd(closer), isOpen: false };
    }
    // The next tool also ends a block that was left open.
    const end = matchEnd(run) - FENCE_LENGTH;
    if (fence.length === FENCE_LENGTH && text.startsWith(TOOL_BLOCK_OPENER, end)) {
      return { start, bodyStart, bodyEnd: end, end, isOpen: false };
    }
  }
  return { start, bodyStart, bodyEnd: text.length, end: text.length, isOpen: true };
}

/** The code in a line that these backticks begin, if they aren't just backticks. */
export function findInlineCode(text: string, opener: RegExpExecArray, isGrowing: boolean): Stretch | undefined {
  const start = opener.index;
  const bodyStart = matchEnd(opener);
  const runOrLineEnd = /`+|\n/g;
  let end = matchFrom(runOrLineEnd, text, bodyStart);
  while (end && end[0] !== opener[0] && end[0] !== '\n') end = runOrLineEnd.exec(text);
  if (end?.[0] === opener[0]) return { start, bodyStart, bodyEnd: end.index, end: matchEnd(end), isOpen: false };
  return end || !isGrowing ? undefined : { start, bodyStart, bodyEnd: text.length, end: text.length, isOpen: true };
}
