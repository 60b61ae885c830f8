/*
 * Reading a growing answer without starting over at each word.
 *
 * The text is cut into settled chunks, each read once, and a tail that is read at every call. A cut must not change
 * any result, whatever text follows. So it falls between two letters of a finished prose line that holds no "<" and
 * no backtick: no trimming, blank-line rule, tag or fence reaches across such a place. And a chunk settles only when
 * all that begins in it also ends in it, which each reader checks for its own rules. Damaged output that never
 * passes the check just stays in the tail, where the readers still remember the YAML they have parsed.
 */
import { createFenceTracker } from './codeFences';
import { extractToolBlocksRobust, findUnclosedOpener, TOOL_BLOCK_OPENER } from './toolBlocks';
import { findYamlFences } from './toolOutputs';

const TWO_LETTERS = /[^\s!-/:-@[-`{-~]{2}/;
const NOT_PLAIN_PROSE = /[<`]|output:|internal_tool/i;
const LONGEST_BLOCK_FRAME = TOOL_BLOCK_OPENER.length + '```\r\n'.length;

/** The last place to cut, or 0. The first line is passed over: it is the rest of the line of the previous cut. */
function findCut(tail: string): number {
  const isFenced = createFenceTracker();
  let cut = 0;
  let lineStart = 0;
  for (const line of tail.split('\n').slice(0, -1)) {
    if (!isFenced(line) && lineStart > 0 && !NOT_PLAIN_PROSE.test(line)) {
      const letters = line.search(TWO_LETTERS);
      if (letters !== -1) cut = lineStart + letters + 1;
    }
    lineStart += line.length + 1;
  }
  return cut;
}

/**
 * Returns a function that splits each version of a text into what is known of its settled part, and its tail.
 * `settle` adds a chunk to what is known and returns true, or changes nothing and returns false. A text that doesn't
 * continue the settled part (a regenerated answer, the stored version) starts afresh.
 */
export function createSettler<Settled>(
  createEmpty: () => Settled,
  settle: (settled: Settled, chunk: string) => boolean,
): (text: string) => { settled: Settled; tail: string } {
  let settled = createEmpty();
  let settledLength = 0;
  // Runs through the end of the line that was cut: the cut is safe only as long as that line stays as it is.
  let reliedOn = '';

  return (text) => {
    if (text.slice(0, reliedOn.length) !== reliedOn) {
      settled = createEmpty();
      settledLength = 0;
      reliedOn = '';
    }
    const unsettled = text.slice(settledLength);
    const cut = findCut(unsettled);
    if (cut > 0 && settle(settled, unsettled.slice(0, cut))) {
      settledLength += cut;
      reliedOn = text.slice(0, text.indexOf('\n', settledLength) + 1);
    }
    return { settled, tail: text.slice(settledLength) };
  };
}

/** The trimmed bodies of the chunk's tool blocks, or undefined when later text could change its tool outputs. */
export function settledToolBodies(chunk: string): string[] | undefined {
  if (findUnclosedOpener(chunk) !== -1) return undefined;

  // A leaked output section may still grow, and a later tool block with the same body supersedes a YAML fence.
  const blocks = extractToolBlocksRobust(chunk);
  if (blocks.some((block) => block.fullMatch.length - block.yamlContent.length > LONGEST_BLOCK_FRAME)) return undefined;
  const { fences, endsInsideFence } = findYamlFences(chunk);
  if (endsInsideFence || fences.some((fence) => fence.yamlContent.includes('tool_name'))) return undefined;

  return blocks.map((block) => block.yamlContent.trim());
}

/** `read`, run once for each distinct text. */
export function rememberByText<Result>(read: (text: string) => Result): (text: string) => Result {
  const known = new Map<string, { result: Result }>();
  return (text) => {
    const entry = known.get(text) ?? { result: read(text) };
    known.set(text, entry);
    return entry.result;
  };
}
