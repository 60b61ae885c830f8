import { normalizeToolFenceNewlines } from '@/core/assistant-text/toolBlocks';
import { locateToolOutputs, type ToolOutputSearch } from '@/core/assistant-text/toolOutputs';
import { getWebgetPageCount } from '@/core/web-tools/webgetPages';
import { getWebsearchResultCount } from '@/core/web-tools/websearchResults';

import { normalizeToolActivityName, resolveToolActivityKind } from './activityKinds';
import { isExecutedToolBlock } from './toolBlockState';

/** One executed tool block. `count` is the results or pages in it, and 0 for tools that don't reach the web. */
export type ToolUse = { toolName: string; normalizedName: string; yamlContent: string; count: number };

/** The costly steps, each of which parses a body. */
export const YAML_READERS = {
  isExecuted: isExecutedToolBlock,
  countResults: getWebsearchResultCount,
  countPages: getWebgetPageCount,
};

export function findToolUses(answer: string, readers = YAML_READERS, search: ToolOutputSearch = {}): ToolUse[] {
  const countOf = (toolName: string, yaml: string) => {
    const kind = resolveToolActivityKind(toolName);
    if (kind === 'web') return readers.countResults(yaml);
    return kind === 'webget' ? readers.countPages(yaml) : 0;
  };
  return locateToolOutputs(normalizeToolFenceNewlines(answer), { ...search, completeOnly: true })
    .filter((output) => readers.isExecuted(output.yamlContent))
    .map(({ toolName, yamlContent }) => ({
      toolName,
      normalizedName: normalizeToolActivityName(toolName),
      yamlContent,
      count: countOf(toolName, yamlContent),
    }));
}
