/*
 * Parsing a growing answer without starting over at each word.
 *
 * The text is cut at the start of a top-level block: what is before it is settled and never parsed again. A block
 * counts as begun only once two of its lines are complete. Until then it may still turn out to belong to the block
 * before it: "#" becomes "#hashtag", "2" becomes the list's next item, a table's second line proves to be prose.
 */
import { createTailParser, type ParsedTail } from './createTailParser';
import { keepUnchanged } from './keepUnchanged';
import { LINES_THAT_DECIDE_A_BLOCK } from './lineOffsets';
import type { MarkdownBlock } from './types';

type Settled = {
  blocks: MarkdownBlock[];
  length: number;
  /** The settled text and the lines after it that made the cut safe. */
  reliedOn: string;
};

const NOTHING_SETTLED: Settled = { blocks: [], length: 0, reliedOn: '' };

/** Finds where the tail can be cut: before its last block with two complete lines, which end at `reliedOnEnd`. */
function findCut({ startLines, lineOffset }: ParsedTail) {
  for (let blockIndex = startLines.length - 1; blockIndex > 0; blockIndex--) {
    const line = startLines[blockIndex] ?? 0;
    const offset = lineOffset(line);
    const reliedOnEnd = lineOffset(line + LINES_THAT_DECIDE_A_BLOCK);
    if (offset !== undefined && reliedOnEnd !== undefined) return { blockIndex, offset, reliedOnEnd };
  }
  return undefined;
}

/**
 * Makes a reader for one text, to be called with each of its versions. It returns the blocks of `parseMarkdown`, and
 * whatever is unchanged since the last call (a block, a list item, a table row) is the same object again.
 */
export function createMarkdownReader(): (text: string, isGrowing?: boolean) => MarkdownBlock[] {
  const parseTail = createTailParser();
  let settled = NOTHING_SETTLED;
  let shown: MarkdownBlock[] = [];

  return function read(text, isGrowing = false) {
    if (!text.startsWith(settled.reliedOn)) settled = NOTHING_SETTLED;
    const tail = parseTail(text.slice(settled.length), shown.slice(settled.blocks.length), isGrowing);
    const { blocks, hasLinkDefinitions } = tail;
    if (hasLinkDefinitions && settled.length > 0) {
      settled = NOTHING_SETTLED;
      return read(text, isGrowing);
    }

    shown = keepUnchanged(shown, [...settled.blocks, ...blocks]);
    const cut = hasLinkDefinitions ? undefined : findCut(tail);
    if (cut) {
      settled = {
        blocks: shown.slice(0, settled.blocks.length + cut.blockIndex),
        length: settled.length + cut.offset,
        reliedOn: text.slice(0, settled.length + cut.reliedOnEnd),
      };
    }
    return shown;
  };
}
