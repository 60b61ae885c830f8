import { readPieces } from '@/core/assistant-text/pieces';
import { TOOL_BLOCK_OPENER } from '@/core/assistant-text/toolBlock';
import { openToolBlockName } from '@/core/tool-activity/toolUses';
import { collapseBlankLines, separateClosingFences } from './codeFences';

export type ToolBlock = {
  start: number;
  end: number;
  /** The body exactly as in the text, with its last line break. */
  yamlContent: string;
  /** With the output that leaked out behind the block. */
  fullMatch: string;
};

export function extractToolBlocksRobust(text: string): ToolBlock[] {
  const pieces = readPieces(text);
  return pieces.flatMap((piece, index) => {
    if (!piece.raw.startsWith(TOOL_BLOCK_OPENER)) return [];
    const next = pieces[index + 1];
    const { start, body: yamlContent } = piece;
    const { end } = next?.kind === 'leak' ? next : piece;
    return { start, end, yamlContent, fullMatch: text.slice(start, end) };
  });
}

export function isToolBlockComplete(fullMatch: string): boolean {
  return fullMatch.trimEnd().endsWith('```');
}

/** Breaks the glued fences of tool blocks onto their own lines. */
export function normalizeToolFenceNewlines(text: string): string {
  return separateClosingFences(text, ({ raw }) => raw.startsWith(TOOL_BLOCK_OPENER));
}

/** Positions and texts of the result refer to the text after `normalizeToolFenceNewlines`. */
export function detectIncompleteToolBlock(text: string) {
  const repaired = normalizeToolFenceNewlines(text);
  const pieces = readPieces(repaired);
  const last = pieces.at(-1);
  const isIncomplete = last?.kind === 'tool' && last.isOpen;
  return {
    isIncomplete,
    toolName: openToolBlockName(pieces),
    startIndex: isIncomplete ? last.start : -1,
    contentBefore: isIncomplete ? repaired.slice(0, last.start) : repaired,
  };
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
