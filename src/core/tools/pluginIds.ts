import type { SettingsDocument } from '@/core/settings/types';
import { asList, asText } from '@/core/values/narrow';

/** Replaced by the built-in media generation tools. */
export const MEDIA_RAG_PLUGIN_IDS: ReadonlySet<string> = new Set([
  'image',
  'image-generation',
  'music',
  'music-generation',
  'video',
  'video-generation',
]);
/** Never sent as a plugin. */
export const INTERNAL_ONLY_RAG_PLUGIN_IDS: ReadonlySet<string> = new Set(['file']);
/** Stands for all office plugins while the office generation channel is on. */
export const OFFICE_RAG_PLUGIN_ID = 'office';
export const OFFICE_RAG_PLUGIN_IDS: ReadonlySet<string> = new Set([
  OFFICE_RAG_PLUGIN_ID,
  'office-generation',
  'office-files',
  'docx',
  'xlsx',
  'pptx',
]);
/** Replaced by the 3D media tool. */
export const CAD_3D_RAG_PLUGIN_IDS: ReadonlySet<string> = new Set([
  'cad',
  '3d',
  '3d-model',
  'generate_3d',
  '3d-generation',
  'cad-model',
]);
/** Replaced by the external files channel. */
export const FILE_ACCESS_RAG_PLUGIN_IDS: ReadonlySet<string> = new Set([
  'directory',
  'directory-access',
  'file-content',
  'file-access',
]);
/** Come with web grounding, so no screen lists them as a choice. */
export const WEB_IMPLIED_PLUGIN_IDS: ReadonlySet<string> = new Set([
  'websearch',
  'webget',
  'simple-websearch',
  'grounding',
]);
/** Auto-detection may propose these only after the user has enabled them. */
export const OPT_IN_PLUGIN_IDS: ReadonlySet<string> = new Set(['python-calculator']);

export const LEGACY_PLUGIN_ID_ALIASES: ReadonlyMap<string, string> = new Map([
  ['web_search', 'websearch'],
  ['web_retrieve', 'webget'],
]);

export type NormalizePluginIdsOptions = {
  knownPluginIds?: ReadonlySet<string> | readonly string[];
  /** Has no effect while no id is known: a catalog that has not loaded must not empty a selection. */
  filterUnknown?: boolean;
};

export function normalizePluginId(id: string): string {
  const trimmed = id.trim();
  return LEGACY_PLUGIN_ID_ALIASES.get(trimmed) ?? trimmed;
}

/** For lists merged during a turn: trimmed, without empties and repeats. Old names stay as they are. */
export function dedupePluginIds(ids: readonly unknown[]): string[] {
  return [...new Set(ids.map((id) => asText(id)?.trim() ?? ''))].filter((id) => id !== '');
}

/** For lists read from storage: as `dedupePluginIds`, with old names mapped to the present ones. */
export function normalizePluginIds(value: unknown, options: NormalizePluginIdsOptions = {}): string[] {
  const ids = dedupePluginIds(dedupePluginIds(asList(value)).map(normalizePluginId));
  const known = new Set(options.knownPluginIds);
  return options.filterUnknown && known.size > 0 ? ids.filter((id) => known.has(id)) : ids;
}

export function resolveAlwaysOnPluginIds(
  settings: SettingsDocument | null | undefined,
  options?: NormalizePluginIdsOptions,
): string[] {
  return normalizePluginIds([...asList(settings?.alwaysOnPlugins), ...asList(settings?.defaultPlugins)], options);
}
