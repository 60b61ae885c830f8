import { readPieces } from '@/core/assistant-text/pieces';
import { isInternalOnlyToolName } from '@/core/assistant-text/toolNames';
import { finishedTools, readToolOutput } from '@/core/assistant-text/toolOutputs';
import { extractToolBlocksRobust, normalizeToolFenceNewlines } from './toolBlocks';

/** A tool block or YAML fence that names a tool. */
export type ToolOutput = { toolName: string; yamlContent: string; fullMatch: string };

/** Tool blocks first, then YAML fences, each group in text order. */
export function extractAllToolOutputs(text: string): ToolOutput[] {
  const repaired = normalizeToolFenceNewlines(text);
  const blockTexts = new Map(extractToolBlocksRobust(repaired).map(({ start, fullMatch }) => [start, fullMatch]));
  const pieces = readPieces(repaired);
  const unfinished = pieces.filter(({ kind, isOpen }) => kind === 'tool' && isOpen);
  return [...finishedTools(pieces), ...unfinished].flatMap((piece) => {
    const output = readToolOutput(piece);
    return output ? { ...output, fullMatch: blockTexts.get(piece.start) ?? piece.raw } : [];
  });
}

export function extractRenderableToolOutputs(text: string): ToolOutput[] {
  return extractAllToolOutputs(text).filter(({ toolName }) => !isInternalOnlyToolName(toolName));
}
