import type { ChatAiSettings, ChatPluginSelection, ChatSettings } from '@/core/settings/types';
import { normalizePluginIds } from '@/core/tools/pluginIds';

/** The root fields in which a conversation stores its chat settings. */
export type ConversationSettingsFields = ChatAiSettings & { folderId?: string | null; plugins?: string[] };

export type ConversationPatchOptions = {
  /** Leave out the folder, and store an empty list for "auto". The old list would turn the chat back to "manual". */
  pluginsOnly?: boolean;
  /** Leave out the plugins. */
  metadataOnly?: boolean;
};

export function pickSetAiFields(ai: ChatAiSettings): ChatAiSettings {
  return Object.fromEntries(Object.entries(ai).filter(([, value]) => value !== undefined));
}

/** "auto" and "off" are stored alike. */
export function storedPluginsOf({ selectionMode, selectedIds }: ChatPluginSelection): string[] {
  return selectionMode === 'manual' ? normalizePluginIds(selectedIds) : [];
}

/** The folder and the plugin choice as they are stored. "auto" leaves the stored plugins alone. */
export function buildConversationSettingsPatch(
  { folderId, plugins }: ChatSettings,
  { pluginsOnly, metadataOnly }: ConversationPatchOptions = {},
): ConversationSettingsFields {
  const fields: ConversationSettingsFields = {};
  if (!pluginsOnly && folderId !== undefined) fields.folderId = folderId;
  if (!metadataOnly && (pluginsOnly || plugins.selectionMode !== 'auto')) fields.plugins = storedPluginsOf(plugins);
  return fields;
}

/** All that a new chat hands to its conversation. */
export function buildNewConversationPatch(settings: ChatSettings): ConversationSettingsFields {
  return { ...buildConversationSettingsPatch(settings), ...pickSetAiFields(settings.ai) };
}

/** Returns the fields for a cached record, in which a chosen temperature must not count as the default. */
export function asCachedFields(
  fields: ConversationSettingsFields,
): ConversationSettingsFields & { temperatureIsDefault?: boolean } {
  return fields.temperature === undefined ? fields : { ...fields, temperatureIsDefault: false };
}

/**
 * What the optimistic record of a new chat must carry, spread over its other fields. Without them the
 * next hydration puts defaults over what the user chose before the first send.
 */
export function optimisticSettingsFields(settings: ChatSettings) {
  return {
    temperatureIsDefault: true,
    pluginSelection: settings.plugins,
    ...asCachedFields(buildNewConversationPatch(settings)),
  };
}
