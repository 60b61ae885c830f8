import { dedupePluginIds } from './pluginIds';
import type { PluginMode } from './types';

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
