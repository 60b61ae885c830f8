import type { ChatSettings } from '@/core/settings/types';

type NestedField = 'knowledgeContext' | 'plugins' | 'ai';

export type ChatSettingsPatch = Partial<Omit<ChatSettings, NestedField>> & {
  [Field in NestedField]?: Partial<ChatSettings[Field]>;
};

export function defaultChatSettings(): ChatSettings {
  return {
    chatView: 'basic',
    folderId: null,
    encryptionMode: 'auto',
    knowledgeContext: { webResearch: false, knowledgebase: false, files: false, images: false, memories: false },
    plugins: { selectionMode: 'auto', selectedIds: [] },
    ai: {},
  };
}

/** The nested records are merged field by field. The result shares nothing with its arguments. */
export function mergeChatSettings(settings: ChatSettings, patch: ChatSettingsPatch): ChatSettings {
  const plugins = { ...settings.plugins, ...patch.plugins };
  return {
    ...settings,
    ...patch,
    knowledgeContext: { ...settings.knowledgeContext, ...patch.knowledgeContext },
    plugins: { ...plugins, selectedIds: [...plugins.selectedIds] },
    ai: { ...settings.ai, ...patch.ai },
  };
}

export function copyChatSettings(settings: ChatSettings): ChatSettings {
  return mergeChatSettings(settings, {});
}

export function countActiveKnowledgeContext(settings: ChatSettings): number {
  return Object.values(settings.knowledgeContext).filter(Boolean).length;
}

export function getPluginSummary({ plugins }: ChatSettings, installedPluginCount: number): string {
  if (plugins.selectionMode === 'off') return 'Off';
  return plugins.selectionMode === 'auto' ? `Auto (${installedPluginCount})` : `Manual (${plugins.selectedIds.length})`;
}
