import { dedupePluginIds, normalizePluginId, WEB_IMPLIED_PLUGIN_IDS } from '@/core/tools/pluginIds';
import type { ToolDomain } from '@/core/tools/toolPins';
import type { DetectedPlugin } from '@/core/tools/types';

type Ids = readonly string[];

export const EMAIL_RAG_PLUGIN_IDS: ReadonlySet<string> = new Set(['email']);

export function isWebGroundingImpliedPlugin(id: string): boolean {
  return WEB_IMPLIED_PLUGIN_IDS.has(normalizePluginId(id));
}

export function partitionWebImpliedPlugins<Plugin extends { id: string }>(
  plugins: readonly Plugin[],
): { webPlugins: Plugin[]; toolsPlugins: Plugin[] } {
  return {
    webPlugins: plugins.filter(({ id }) => isWebGroundingImpliedPlugin(id)),
    toolsPlugins: plugins.filter(({ id }) => !isWebGroundingImpliedPlugin(id)),
  };
}

export function mergeAutoDetectedPluginsIntoTurn(turnPluginIds: string[], detectedIds: Ids): string[] {
  return detectedIds.length > 0 ? dedupePluginIds([...turnPluginIds, ...detectedIds]) : turnPluginIds;
}

export function buildAutoDetectedPluginReasons(detected: readonly DetectedPlugin[]): Record<string, string> {
  return Object.fromEntries(detected.map(({ id, reason }) => [id, reason]));
}

/** The turn's plugins without those that only detection brought in. */
export function resolvePluginsToPersist(input: {
  turnRagPluginIds: Ids;
  autoDetectedPluginIds: Ids;
  conversationPlugins?: Ids | null;
  alwaysOnPluginIds: Ids;
}): string[] {
  const chosen = new Set([...(input.conversationPlugins ?? []), ...input.alwaysOnPluginIds]);
  return input.turnRagPluginIds.filter((id) => chosen.has(id) || !input.autoDetectedPluginIds.includes(id));
}

function isSameList(a: Ids, b: Ids): boolean {
  return a.length === b.length && a.every((id, index) => id === b[index]);
}

export function hasConversationPluginStateChanged(input: {
  conversationPlugins?: Ids | null;
  pluginsToPersist: Ids;
  conversationAutoDetectedPlugins?: Ids | null;
  autoDetectedPluginIds: Ids;
}): boolean {
  return (
    !isSameList(input.conversationPlugins ?? [], input.pluginsToPersist) ||
    !isSameList(input.conversationAutoDetectedPlugins ?? [], input.autoDetectedPluginIds)
  );
}

export const TOOL_DOMAIN_LABELS: Record<ToolDomain, string> = {
  knowledge: 'Knowledge',
  create: 'Create',
  workspace: 'Workspace',
  connectors: 'Connectors',
  'remote-execution': 'Remote execution',
};
