import type { VirtualFolderKind } from '@/core/mentions/mentionData';
import { VIRTUAL_FOLDER_MENTION_ITEMS } from '@/core/mentions/namespaces';
import type { MentionBrowserItem } from '@/core/mentions/types';

const FOLDER_ICONS: Partial<Record<VirtualFolderKind, string>> = {
  chat_attachments: 'IconPaperclip',
  knowledgebase: 'IconDatabase',
  external: 'IconWorld',
};

export function virtualFolderIconName(kind: VirtualFolderKind): string {
  return FOLDER_ICONS[kind] ?? 'IconPhoto';
}

/** The fixed folders of "My Data". Each is picked whole and opens no level. */
export function buildMyFilesGroupRows(): MentionBrowserItem[] {
  return VIRTUAL_FOLDER_MENTION_ITEMS.map(({ id, label, description }) => ({
    id: `vfolder:${id}`,
    title: label,
    subtitle: description,
    icon: virtualFolderIconName(id),
    hasChildren: false,
    mentionData: { sourceId: id, folderKind: id, folderLabel: label, preview: description },
  }));
}
