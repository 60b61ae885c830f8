/*
 * A tool block is "```tool", a line feed, a YAML body and a closing fence. The opener may appear anywhere; the
 * closing fence comes right after a line feed and before a line break, another fence or the end of the text.
 * The block also takes one line break and an "output:" section that leaked out behind it. Without a closing
 * fence it runs to the end of the text.
 */
import { collapseBlankLines, FENCE } from './codeFences';
import { skipLeakedOutput } from './leakedOutput';
import { insertLineFeeds, isLineBreak, skipLineBreak } from './lines';
import { unseal } from './seals';
import { matchFrom } from './spans';

export type ToolBlock = {
  start: number;
  end: number;
  /** The body exactly as in the text, with its last line break. */
  yamlContent: string;
  fullMatch: string;
};

export type IncompleteToolBlock = {
  isIncomplete: boolean;
  toolName: string | null;
  startIndex: number;
  contentBefore: string;
};

export const TOOL_BLOCK_OPENER = '```tool\n';

const CLOSING_FENCE = /\n```(?=[\r\n]|```|$)/g;
const MAX_FENCE_REPAIRS = 500;

/** The position of the backticks that close a body starting at `bodyStart`, or -1. */
export function findClosingFence(text: string, bodyStart: number): number {
  const match = matchFrom(CLOSING_FENCE, text, bodyStart - 1);
  return match ? match.index + 1 : -1;
}

/** The position of the first opener whose block never closes, or -1. */
export function findUnclosedOpener(text: string): number {
  let opener = text.indexOf(TOOL_BLOCK_OPENER);
  while (opener !== -1) {
    const closing = findClosingFence(text, opener + TOOL_BLOCK_OPENER.length);
    if (closing === -1) break;
    opener = text.indexOf(TOOL_BLOCK_OPENER, closing + FENCE.length);
  }
  return opener;
}

export function extractToolBlocksRobust(text: string): ToolBlock[] {
  const blocks: ToolBlock[] = [];
  let start = text.indexOf(TOOL_BLOCK_OPENER);
  while (start !== -1) {
    const bodyStart = start + TOOL_BLOCK_OPENER.length;
    const closing = findClosingFence(text, bodyStart);
    const bodyEnd = closing === -1 ? text.length : closing;
    const end = closing === -1 ? text.length : skipLeakedOutput(text, skipLineBreak(text, closing + FENCE.length));
    blocks.push({ start, end, yamlContent: unseal(text.slice(bodyStart, bodyEnd)), fullMatch: text.slice(start, end) });
    start = text.indexOf(TOOL_BLOCK_OPENER, end);
  }
  return blocks;
}

export function isToolBlockComplete(fullMatch: string): boolean {
  return fullMatch.trimEnd().endsWith(FENCE);
}

/** Breaks glued fences inside unclosed tool blocks onto their own lines, so that the blocks close. */
export function normalizeToolFenceNewlines(text: string): string {
  // No sound closing fence follows the first unclosed opener, so each block from there ends at its first repair.
  const firstUnclosed = findUnclosedOpener(text);
  if (firstUnclosed === -1) return text;

  const breaks: number[] = [];
  let run = text.indexOf(FENCE, firstUnclosed + TOOL_BLOCK_OPENER.length);
  while (run !== -1 && breaks.length < MAX_FENCE_REPAIRS) {
    const runEnd = run + FENCE.length;
    if (!isLineBreak(text[run - 1])) breaks.push(run);
    if (runEnd < text.length && !isLineBreak(text[runEnd]) && !text.startsWith(FENCE, runEnd)) breaks.push(runEnd);

    let next = runEnd;
    const closesBlock = text[run - 1] !== '\r';
    if (closesBlock) {
      const opener = text.indexOf(TOOL_BLOCK_OPENER, runEnd);
      if (opener === -1) break;
      next = opener + TOOL_BLOCK_OPENER.length;
    }
    run = text.indexOf(FENCE, next);
  }
  return insertLineFeeds(text, breaks);
}

/** Positions and texts of the result refer to the text after `normalizeToolFenceNewlines`. */
export function detectIncompleteToolBlock(text: string): IncompleteToolBlock {
  const repaired = normalizeToolFenceNewlines(text);
  const startIndex = findUnclosedOpener(repaired);
  if (startIndex === -1) return { isIncomplete: false, toolName: null, startIndex, contentBefore: repaired };

  const toolName = matchFrom(/^tool_name:\s*([\w-]+)/gm, repaired, startIndex)?.[1] ?? null;
  return { isIncomplete: true, toolName, startIndex, contentBefore: repaired.slice(0, startIndex) };
}

/** Removes one block, found by its full text or, when the fence repair changed that, by its YAML. */
export function cleanContentOfToolOutput(text: string, fullMatch: string): string {
  const repaired = normalizeToolFenceNewlines(text);
  const target = repaired.includes(fullMatch)
    ? fullMatch
    : extractToolBlocksRobust(repaired).find((block) => fullMatch.includes(block.yamlContent.trim()))?.fullMatch;
  if (target === undefined) return repaired.trim();
  return collapseBlankLines(repaired.replace(target, '')).trim();
}
