import { rememberByPiece, type Piece } from '@/core/assistant-text/pieces';
import { readToolDocument } from '@/core/assistant-text/toolDocument';
import { finishedTools, readToolOutput } from '@/core/assistant-text/toolOutputs';
import { getWebgetPageCount } from '@/core/web-tools/webgetPages';
import { getWebsearchResultCount } from '@/core/web-tools/websearchResults';
import { normalizeToolActivityName, resolveToolActivityKind } from './activityKinds';

/** One executed tool block. `count` is the results or pages in it, and 0 for tools that don't reach the web. */
export type ToolUse = { toolName: string; normalizedName: string; yamlContent: string; count: number };

/** A tool has run once its block holds an `output`. */
export function isExecutedToolBlock(yaml: string): boolean {
  const { document } = readToolDocument(yaml);
  return document ? 'output' in document : /^[ \t]*output\s*:/m.test(yaml);
}

function countIn(toolName: string, yaml: string): number {
  const kind = resolveToolActivityKind(toolName);
  if (kind === 'web') return getWebsearchResultCount(yaml);
  return kind === 'webget' ? getWebgetPageCount(yaml) : 0;
}

const readUse = rememberByPiece((piece): ToolUse | undefined => {
  const output = readToolOutput(piece);
  if (!output || !isExecutedToolBlock(output.yamlContent)) return undefined;
  const { toolName, yamlContent } = output;
  const normalizedName = normalizeToolActivityName(toolName);
  return { toolName, normalizedName, yamlContent, count: countIn(toolName, yamlContent) };
});

export function findToolUses(pieces: readonly Piece[]): ToolUse[] {
  return finishedTools(pieces).flatMap((piece) => readUse(piece) ?? []);
}

/** The tool that an answer is calling at its end. */
export function openToolBlockName(pieces: readonly Piece[]): string | null {
  const last = pieces.at(-1);
  if (last?.kind !== 'tool' || !last.isOpen) return null;
  return /tool_name:\s*["']?([\w.:-]+)/.exec(last.body)?.[1] ?? null;
}
