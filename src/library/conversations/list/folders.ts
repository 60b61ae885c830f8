import { isChatFolder, normalizeFolderId } from '@/core/conversations/folderIds';
import type { ListFolder } from '@/core/conversations/types';

export function isUnfolderedFolderId(id: string | null | undefined): boolean {
  return normalizeFolderId(id) === null;
}

export function getKnownChatFolderIds(folders?: readonly Pick<ListFolder, 'id' | 'type'>[] | null): Set<string> {
  return new Set(folders?.filter(isChatFolder).map((folder) => folder.id));
}

/** A conversation in a deleted folder or an agent folder counts as unfiled, so that it stays in sight. */
export function isSidebarFolderedConversation(
  folderId: string | null | undefined,
  knownChatFolderIds: ReadonlySet<string>,
): boolean {
  const id = normalizeFolderId(folderId);
  return id !== null && knownChatFolderIds.has(id);
}

export function applyFolderIdToConversations<Entry extends { id: string; folderId?: string | null }>(
  conversations: readonly Entry[],
  conversationId: string,
  folderId: string | null,
): Entry[] {
  return conversations.map((entry) => (entry.id === conversationId ? { ...entry, folderId } : entry));
}
