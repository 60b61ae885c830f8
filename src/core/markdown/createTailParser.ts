/*
 * Parses the growing end of an answer when that is one long table, list or code block.
 *
 * The finished parts in the block's middle are left out of the text that is parsed, and are put back from an earlier
 * result. The block's first parts stay in, since they decide what kind of block it is.
 */
import { joinBlockParts } from './blockParts';
import { keepUnchanged } from './keepUnchanged';
import { LINES_THAT_DECIDE_A_BLOCK, lineOffsetsOf } from './lineOffsets';
import { parseMarkdown, type ParsedMarkdown } from './parseMarkdown';
import type { MarkdownBlock } from './types';

const LEADING_PARTS = 2;

/** The text from `start` to `end` is left out. `block` holds the `partCount` parts before `end`. */
type Gap = { start: number; end: number; block: MarkdownBlock; partCount: number; reliedOn: string };

/** `lineOffset` maps a line of `startLines` to its offset in the text that was handed in. */
export type ParsedTail = ParsedMarkdown & { lineOffset: (line: number) => number | undefined };

const parseFirstBlock = (text: string) => parseMarkdown(text).blocks[0];

/** Widens the gap up to the last part whose start no further text can change. */
function nextGap(tail: string, { blocks, partLines, lineOffset }: ParsedTail, gap: Gap | undefined): Gap | undefined {
  const part = partLines.findLastIndex((line) => lineOffset(line + LINES_THAT_DECIDE_A_BLOCK) !== undefined);
  if (part <= LEADING_PARTS) return gap;
  const line = partLines[part] ?? 0;
  const start = gap?.start ?? lineOffset(partLines[LEADING_PARTS] ?? 0) ?? 0;
  const end = lineOffset(line) ?? 0;

  // The finished parts are parsed without the growing ones, whose text may still shrink a table's column.
  const finished = parseFirstBlock(gap ? tail.slice(0, start) + tail.slice(gap.end, end) : tail.slice(0, end));
  // With the items before it left out, an indented item could be read as a nested one.
  if (finished?.kind === 'list' && /\s/.test(tail.charAt(end))) return gap;
  const block = gap ? joinBlockParts(gap.block, gap.partCount, finished, LEADING_PARTS) : finished;
  // One blank line makes a whole list loose. If it is the gap's last line, the finished parts alone don't show that.
  if (!block || !joinBlockParts(block, 0, blocks[0], 0)) return gap;
  const partCount = part + (gap ? gap.partCount - LEADING_PARTS : 0);
  const reliedOn = tail.slice(0, lineOffset(line + LINES_THAT_DECIDE_A_BLOCK));
  // Copies of the shown parts would have to be compared with them, word by word, for every later version.
  return { start, end, block: keepUnchanged(blocks[0] ?? block, block), partCount, reliedOn };
}

function parseAround(tail: string, gap: Gap | undefined, isGrowing: boolean): ParsedTail | undefined {
  const text = gap ? tail.slice(0, gap.start) + tail.slice(gap.end) : tail;
  const parsed = parseMarkdown(text, { isGrowing });
  const offsets = lineOffsetsOf(text);
  if (!gap) return { ...parsed, lineOffset: (line) => offsets[line] };

  const [first, ...others] = parsed.blocks;
  const whole = joinBlockParts(gap.block, gap.partCount, first, LEADING_PARTS);
  if (!whole || parsed.hasLinkDefinitions) return undefined;
  const inTail = offsets.map((offset) => (offset < gap.start ? offset : offset + gap.end - gap.start));
  return { ...parsed, blocks: [whole, ...others], lineOffset: (line) => inTail[line] };
}

/** Makes a parser for the versions of one text. Its blocks equal those of `parseMarkdown`, and reuse parts of `shown`. */
export function createTailParser(): (tail: string, shown: MarkdownBlock[], isGrowing: boolean) => ParsedTail {
  let gap: Gap | undefined;
  let isFirstVersion = true;

  return function parse(tail, shown, isGrowing) {
    if (gap && !tail.startsWith(gap.reliedOn)) gap = undefined;
    const parsed = parseAround(tail, gap, isGrowing);
    if (!parsed) {
      gap = undefined;
      return parse(tail, shown, isGrowing);
    }
    parsed.blocks = keepUnchanged(shown, parsed.blocks);
    // A stored answer is read only once, and must not pay for parts that settle.
    if (!isFirstVersion && !parsed.hasLinkDefinitions) gap = nextGap(tail, parsed, gap);
    isFirstVersion = false;
    return parsed;
  };
}
