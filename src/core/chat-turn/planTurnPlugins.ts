import type { ChatPluginSelection } from '@/core/settings/types';
import { getInstalledPluginIds } from '@/core/tools/pluginCatalog';
import { OPT_IN_PLUGIN_IDS, normalizePluginIds } from '@/core/tools/pluginIds';
import { areToolsOff } from '@/core/tools/toolAccess';
import { resolveAvailablePluginIdsForDetection, resolveTurnPluginBaseline } from '@/core/tools/turnPlugins';
import type { PluginCatalogEntry, ToolAccess } from '@/core/tools/types';

export type TurnPluginPlan = {
  /** The turn's plugins before detection. */
  baselineIds: string[];
  allowsDetection: boolean;
  detectionCandidateIds: string[];
};

export function planTurnPlugins(input: {
  toolAccess: ToolAccess;
  selection: ChatPluginSelection;
  pluginCatalog: readonly PluginCatalogEntry[];
}): TurnPluginPlan {
  const { toolAccess, selection } = input;
  const pickedByHand = selection.selectionMode === 'manual';
  const effectivePluginMode = pickedByHand ? 'manual' : toolAccess.extensions.pluginMode;
  const baseline = resolveTurnPluginBaseline({
    conversationPlugins: pickedByHand ? normalizePluginIds(selection.selectedIds) : [],
    alwaysOnPluginIds: toolAccess.extensions.alwaysOnPluginIds,
    effectivePluginMode,
  });
  return {
    baselineIds: baseline.pluginsForConversation,
    allowsDetection: !areToolsOff(toolAccess) && effectivePluginMode === 'auto' && selection.selectionMode !== 'off',
    detectionCandidateIds: resolveAvailablePluginIdsForDetection(
      getInstalledPluginIds(input.pluginCatalog),
      baseline.explicitlyEnabledPluginIds,
      OPT_IN_PLUGIN_IDS,
    ),
  };
}
