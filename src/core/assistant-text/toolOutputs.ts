import { unseal } from './seals';
import { extractToolBlocksRobust, isToolBlockComplete, normalizeToolFenceNewlines, type ToolBlock } from './toolBlocks';
import { readToolDocument, repairToolYamlLines } from './toolDocument';
import { isInternalOnlyToolName } from './toolNames';
import { findSpans } from './spans';

/** A tool block or YAML fence that names a tool. */
export type ToolOutput = { toolName: string; yamlContent: string; fullMatch: string };

/** `isGuess`: the YAML is malformed and the name was found by pattern. */
type NamedTool = { toolName: string; isGuess: boolean };

export type ToolOutputSearch = {
  completeOnly?: boolean;
  /** Trimmed bodies of the tool blocks that precede the searched text. */
  earlierBodies?: ReadonlySet<string>;
  /** Stands in for `readNamedTool`, so that a caller can remember its results. */
  readName?: (yaml: string) => NamedTool | undefined;
};

const YAML_FENCE_OPENER = /```(?:yaml|yml|tools)(?:\r?\n)?/g;
const YAML_FENCE_CLOSER = /```(?:\r?\n)?/g;

export function readNamedTool(yaml: string): NamedTool | undefined {
  if (!yaml.includes('tool_name')) return undefined;

  const { isReadable, document } = readToolDocument(repairToolYamlLines(yaml));
  if (document) {
    const name = document.tool_name;
    const isScalar = typeof name === 'string' || typeof name === 'number' || typeof name === 'boolean';
    return { toolName: isScalar ? String(name) : '', isGuess: false };
  }
  const guess = isReadable ? undefined : /tool_name:\s*([\w-]+)/.exec(yaml)?.[1];
  return guess ? { toolName: guess, isGuess: true } : undefined;
}

export function findYamlFences(text: string): { fences: ToolBlock[]; endsInsideFence: boolean } {
  const { spans, unclosed } = findSpans(text, YAML_FENCE_OPENER, YAML_FENCE_CLOSER);
  return {
    fences: spans.map(({ start, end, body }) => ({
      start,
      end,
      yamlContent: unseal(body),
      fullMatch: text.slice(start, end),
    })),
    endsInsideFence: unclosed !== null,
  };
}

/** The tool outputs of a text whose tool fences are already repaired, with their positions. */
export function locateToolOutputs(
  repaired: string,
  { completeOnly = false, earlierBodies, readName = readNamedTool }: ToolOutputSearch = {},
): (ToolBlock & ToolOutput)[] {
  const outputs: (ToolBlock & ToolOutput)[] = [];
  const blocks = extractToolBlocksRobust(repaired);
  for (const block of blocks) {
    if (completeOnly && !isToolBlockComplete(block.fullMatch)) continue;
    const named = readName(block.yamlContent);
    if (named) outputs.push({ ...block, toolName: named.toolName });
  }

  const { fences } = findYamlFences(repaired);
  if (fences.length === 0) return outputs;

  const bodies = new Set(blocks.map((block) => block.yamlContent.trim()));
  for (const fence of fences) {
    const body = fence.yamlContent.trim();
    if (bodies.has(body) || earlierBodies?.has(body)) continue;
    const named = readName(fence.yamlContent);
    if (!named || named.isGuess) continue;
    bodies.add(body);
    outputs.push({ ...fence, toolName: named.toolName });
  }
  return outputs;
}

/** Tool blocks first, then YAML fences, each group in text order. */
export function extractAllToolOutputs(text: string): ToolOutput[] {
  return locateToolOutputs(normalizeToolFenceNewlines(text)).map(({ toolName, yamlContent, fullMatch }) => ({
    toolName,
    yamlContent,
    fullMatch,
  }));
}

export function extractRenderableToolOutputs(text: string): ToolOutput[] {
  return extractAllToolOutputs(text).filter((output) => !isInternalOnlyToolName(output.toolName));
}
