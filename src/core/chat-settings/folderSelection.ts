import type { ChatFolder } from '@/core/conversations/types';

/** Picking the folder that a chat is in takes the chat out of it. */
export function resolveFolderSelectionToggle(
  currentFolderId: string | null | undefined,
  pickedFolderId: string,
): string | null {
  return currentFolderId === pickedFolderId ? null : pickedFolderId;
}

export function filterFoldersByName(folders: readonly ChatFolder[], search: string): ChatFolder[] {
  const wanted = search.trim().toLowerCase();
  return folders.filter(({ name }) => name.toLowerCase().includes(wanted));
}
