import { dedupePluginIds } from './pluginIds';
import type { DetectedPlugin, PluginMode } from './types';

type Ids = readonly string[];

export type TurnPluginBaseline = {
  /** The turn's plugins before detection. */
  pluginsForConversation: string[];
  explicitlyEnabledPluginIds: Set<string>;
};

export function resolveTurnPluginBaseline(input: {
  conversationPlugins?: Ids | null;
  alwaysOnPluginIds: Ids;
  effectivePluginMode: PluginMode;
  explicitPluginId?: string | null;
}): TurnPluginBaseline {
  const ids = dedupePluginIds([
    ...(input.conversationPlugins ?? []),
    ...(input.effectivePluginMode === 'manual' ? [] : input.alwaysOnPluginIds),
    input.explicitPluginId ?? '',
  ]);
  return { pluginsForConversation: ids, explicitlyEnabledPluginIds: new Set(ids) };
}

/** What detection may propose. An opt-in plugin counts only once the user has enabled it. */
export function resolveAvailablePluginIdsForDetection(
  installedIds: Ids,
  explicitlyEnabledIds: ReadonlySet<string>,
  optInIds: ReadonlySet<string>,
): string[] {
  return dedupePluginIds([...installedIds, ...explicitlyEnabledIds]).filter(
    (id) => !optInIds.has(id) || explicitlyEnabledIds.has(id),
  );
}

/** @public */
export function mergeAutoDetectedPluginsIntoTurn(turnPluginIds: string[], detectedIds: Ids): string[] {
  return detectedIds.length > 0 ? dedupePluginIds([...turnPluginIds, ...detectedIds]) : turnPluginIds;
}

/** @public */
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
