import type { MentionMediaType, VirtualFolderKind } from './mentionData';
import type { MentionNamespace } from './types';

export const MENTION_NAMESPACES: readonly MentionNamespace[] = [
  'chats',
  'agents',
  'knowledgebase',
  'team',
  'plugins',
  'media',
  'onedrive',
  'external',
  'virtual-folder',
  'files',
];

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

function styleClasses(family: string) {
  return {
    bg: `bg-${family}-100 dark:bg-${family}-900/30`,
    bgHover: `hover:bg-${family}-200 dark:hover:bg-${family}-800/40`,
    border: `border-${family}-300 dark:border-${family}-700`,
    text: `text-${family}-900 dark:text-${family}-100`,
    icon: `text-${family}-600 dark:text-${family}-400`,
  };
}

/**
 * Utility style classes for clients that are styled by class names. This app's colours come from its theme.
 * @public
 */
export const NAMESPACE_COLORS: Record<MentionNamespace, ReturnType<typeof styleClasses>> = {
  chats: styleClasses('blue'),
  agents: styleClasses('purple'),
  knowledgebase: styleClasses('emerald'),
  team: styleClasses('amber'),
  plugins: styleClasses('cyan'),
  media: styleClasses('rose'),
  onedrive: styleClasses('sky'),
  external: styleClasses('teal'),
  'virtual-folder': styleClasses('orange'),
  files: styleClasses('indigo'),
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
