import type { ChatFolder } from '@/core/conversations/types';
import { searchable } from '@/core/values/plainQuotes';

/** Picking the folder that a chat is in takes the chat out of it. */
export function resolveFolderSelectionToggle(
  currentFolderId: string | null | undefined,
  pickedFolderId: string,
): string | null {
  return currentFolderId === pickedFolderId ? null : pickedFolderId;
}

export function filterFoldersByName(folders: readonly ChatFolder[], search: string): ChatFolder[] {
  const wanted = searchable(search.trim());
  return folders.filter(({ name }) => searchable(name).includes(wanted));
}
