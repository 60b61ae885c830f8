import { rememberByPiece, type Piece } from './pieces';
import { TOOL_BLOCK_OPENER } from './toolBlock';
import { readToolDocument, repairToolYamlLines } from './toolDocument';

export type ToolOutput = { toolName: string; yamlContent: string };

/** What a tool's piece holds, if it names a tool. */
export const readToolOutput = rememberByPiece(({ kind, raw, body }: Piece): ToolOutput | undefined => {
  if (kind !== 'tool' || !body.includes('tool_name')) return undefined;
  const { isReadable, document } = readToolDocument(repairToolYamlLines(body));
  if (document) {
    const name = document.tool_name;
    const isScalar = typeof name === 'string' || typeof name === 'number' || typeof name === 'boolean';
    return { toolName: isScalar ? String(name) : '', yamlContent: body };
  }
  const isDamaged = !isReadable && raw.startsWith(TOOL_BLOCK_OPENER);
  const toolName = isDamaged ? /tool_name:\s*([\w-]+)/.exec(body)?.[1] : undefined;
  return toolName ? { toolName, yamlContent: body } : undefined;
});

/** Blocks come before YAML fences, and a fence that repeats a block is left out. */
export function finishedTools(pieces: readonly Piece[]): Piece[] {
  const tools = pieces.filter(({ kind, isOpen }) => kind === 'tool' && !isOpen);
  const blocks = tools.filter(({ raw }) => raw.startsWith(TOOL_BLOCK_OPENER));
  if (blocks.length === tools.length) return blocks;
  const bodies = new Set(blocks.map(({ body }) => body.trim()));
  return [
    ...blocks,
    ...tools.filter(({ raw, body }) => !raw.startsWith(TOOL_BLOCK_OPENER) && !bodies.has(body.trim())),
  ];
}
