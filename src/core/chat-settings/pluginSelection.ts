import type { ChatPluginSelection } from '@/core/settings/types';
import type { PluginCatalogEntry } from '@/core/tools/types';

export type PluginGroup = { title: string; plugins: PluginCatalogEntry[] };

/** By category, in the order in which the catalog first names each. */
export function groupInstalledPlugins(catalog: readonly PluginCatalogEntry[]): PluginGroup[] {
  const byCategory = new Map<string, PluginCatalogEntry[]>();
  for (const plugin of catalog) {
    if (plugin.isInstalled === false) continue;
    const category = plugin.category || 'other';
    byCategory.set(category, [...(byCategory.get(category) ?? []), plugin]);
  }
  return [...byCategory].map(([category, plugins]) => ({
    title: category.charAt(0).toUpperCase() + category.slice(1),
    plugins,
  }));
}

/** Touching a plugin is a manual choice, whatever the mode was and even when no plugin is left. */
export function togglePluginSelection({ selectedIds }: ChatPluginSelection, pluginId: string): ChatPluginSelection {
  return {
    selectionMode: 'manual',
    selectedIds: selectedIds.includes(pluginId)
      ? selectedIds.filter((id) => id !== pluginId)
      : [...selectedIds, pluginId],
  };
}
