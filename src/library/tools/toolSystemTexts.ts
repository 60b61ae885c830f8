import type { ToolChannelOverride } from '@/core/tools/types';

export const NO_TOOLS_SYSTEM_BLOCK_MARKER = '## Tools — disabled for this turn';

export function buildNoToolsSystemBlock(): string {
  return [
    NO_TOOLS_SYSTEM_BLOCK_MARKER,
    'No tools, plugins, MCP connectors, native provider tools, or internal_tool/function calls are available.',
    'Do not emit ```tool blocks, <internal_tool> tags, tool_calls, or invented tool names.',
    'Answer from the conversation and text already present in messages (including any [Context from @mentions] blocks).',
    'If information is missing, say so — do not attempt a tool call.',
  ].join('\n');
}

function joinDistinct(texts: string[]): string {
  return [...new Set(texts)].filter(Boolean).join(', ');
}

export function buildToolOverrideSystemNote(overrides: readonly ToolChannelOverride[]): string {
  if (overrides.length === 0) return '';
  const channels = joinDistinct(overrides.map((override) => override.channel));
  const titles = joinDistinct(overrides.flatMap((override) => override.mentionTitles ?? []));
  const cause = titles ? ` because you @-mentioned: ${titles}` : '';
  return `Tool access: normally limited; enabled for this turn (${channels})${cause}.`;
}
