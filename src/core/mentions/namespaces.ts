import type { MentionMediaType, VirtualFolderKind } from './mentionData';
import type { MentionNamespace } from './types';

export const NAMESPACE_ICONS: Record<MentionNamespace, string> = {
  chats: 'IconMessages',
  agents: 'IconRobot',
  knowledgebase: 'IconDatabase',
  team: 'IconUsers',
  plugins: 'IconPuzzle',
  media: 'IconPhoto',
  onedrive: 'IconCloud',
  external: 'IconWorld',
  'virtual-folder': 'IconFiles',
  files: 'IconFileSearch',
};

export const MEDIA_TYPE_ICONS: Record<MentionMediaType, string> = {
  images: 'IconPhoto',
  music: 'IconMusic',
  video: 'IconVideo',
};

export type MentionNamespaceConfig = {
  id: MentionNamespace;
  label: string;
  icon: string;
  enabled: boolean;
  description?: string;
};

function offered(id: MentionNamespace, label: string): MentionNamespaceConfig {
  return { id, label, icon: NAMESPACE_ICONS[id], enabled: true };
}

/** The namespaces that the mention sheet offers, in its order. */
export const DEFAULT_NAMESPACE_CONFIGS: readonly MentionNamespaceConfig[] = [
  offered('chats', 'Chats'),
  offered('agents', 'Agents'),
  offered('knowledgebase', 'Knowledgebase'),
  offered('team', 'Team'),
  offered('plugins', 'Plugins'),
  offered('media', 'Media'),
  offered('external', 'External'),
  { ...offered('files', 'My Data'), description: 'My files, connected sources, and semantic search' },
];

/** The folders of "My Data". */
export const VIRTUAL_FOLDER_MENTION_ITEMS: readonly { id: VirtualFolderKind; label: string; description: string }[] = [
  { id: 'chat_attachments', label: 'Chat Attachments', description: 'Files uploaded in chats' },
  { id: 'media_attachments', label: 'Media Attachments', description: 'Reference uploads for Media Studio' },
  { id: 'media_assets', label: 'Media Assets', description: 'Generated images, music, and video' },
  { id: 'knowledgebase', label: 'Knowledgebase', description: 'KB entries and assets' },
  { id: 'external', label: 'External', description: 'External file references' },
];
