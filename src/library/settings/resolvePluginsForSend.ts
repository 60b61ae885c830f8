import type { PluginSelectionMode } from '@/core/settings/types';
import { normalizePluginIds } from '@/core/tools/pluginIds';

export function resolvePluginsForSend(input: {
  alwaysOnPluginIds: readonly string[];
  selectionMode: PluginSelectionMode;
  selectedIds: readonly string[];
  detectedIds?: readonly string[];
  knowledgeGrounding: boolean;
}): string[] {
  const ids = [...input.alwaysOnPluginIds];
  if (input.selectionMode === 'manual') ids.push(...input.selectedIds);
  if (input.selectionMode === 'auto') {
    ids.push(...(input.detectedIds ?? []));
    if (input.knowledgeGrounding) ids.push('websearch', 'webget');
  }
  return normalizePluginIds(ids);
}
