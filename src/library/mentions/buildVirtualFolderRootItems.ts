import { VIRTUAL_FOLDER_MENTION_ITEMS } from '@/core/mentions/namespaces';
import { virtualFolderIconName } from '@/core/mentions/sources/virtualFolders';
import type { MentionBrowserItem } from '@/core/mentions/types';

/** The fixed folders of "My Data" as plain rows, which neither open a level nor become a mention. */
export function buildVirtualFolderRootItems(): MentionBrowserItem[] {
  return VIRTUAL_FOLDER_MENTION_ITEMS.map(({ id, label, description }) => ({
    id,
    title: label,
    subtitle: description,
    preview: description,
    icon: virtualFolderIconName(id),
  }));
}
