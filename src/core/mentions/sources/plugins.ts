import type { MentionBrowserItem } from '@/core/mentions/types';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { groupRow } from './groupRow';
import { countText } from './rowTexts';

export const CATEGORY_ROW_PREFIX = 'category-';

/** In the order in which the categories are listed. */
const PLUGIN_CATEGORY_LABELS = new Map([
  ['core', 'Core'],
  ['data', 'Data & Research'],
  ['communication', 'Communication'],
  ['tools', 'Tools'],
]);

const PLUGIN_CATEGORY_ICONS = new Map([
  ['core', 'IconStar'],
  ['data', 'IconDatabase'],
  ['communication', 'IconMail'],
  ['tools', 'IconTool'],
]);

type MentionPlugin = { id: string; name: string; description: string; category: string; icon?: string };

export function toSharedPlugins(catalog: readonly PluginCatalogEntry[]): MentionPlugin[] {
  return catalog
    .filter(({ isInstalled }) => isInstalled !== false)
    .map(({ id, name, description = '', category, icon }) => ({
      id,
      name: name || id,
      description,
      category: category || 'tools',
      icon,
    }));
}

function pluginRow(
  { id, name, description, category, icon }: MentionPlugin,
  subtitleLength: number,
): MentionBrowserItem {
  return {
    id,
    title: name,
    subtitle: description.slice(0, subtitleLength) || undefined,
    icon: icon || 'IconPuzzle',
    hasChildren: false,
    mentionData: { sourceId: id, pluginId: id, pluginName: name, description, category, icon },
  };
}

/** The categories that hold a plugin, then every plugin. */
export function buildPluginRootItems(plugins: readonly MentionPlugin[]): MentionBrowserItem[] {
  const categoryRows = [...PLUGIN_CATEGORY_LABELS].flatMap(([category, label]) => {
    const childCount = plugins.filter((plugin) => plugin.category === category).length;
    if (childCount === 0) return [];
    const subtitle = countText(childCount, 'plugin');
    const icon = PLUGIN_CATEGORY_ICONS.get(category);
    return groupRow({ id: CATEGORY_ROW_PREFIX + category, title: label, subtitle, icon, childCount });
  });
  const pluginRows = plugins.map((plugin) => ({
    ...pluginRow(plugin, 60),
    badge: PLUGIN_CATEGORY_LABELS.get(plugin.category),
  }));
  return [...categoryRows, ...pluginRows];
}

export function buildPluginCategoryItems(plugins: readonly MentionPlugin[], category: string): MentionBrowserItem[] {
  return plugins.filter((plugin) => plugin.category === category).map((plugin) => pluginRow(plugin, 80));
}
