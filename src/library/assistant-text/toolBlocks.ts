import { TOOL_BLOCK_OPENER } from '@/core/assistant-text/toolBlock';
import { readPieces } from '@/core/assistant-text/pieces';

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
