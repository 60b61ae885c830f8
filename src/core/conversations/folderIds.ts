import type { ListFolder } from './types';

/** How the server writes "no folder". */
export const MOBILE_NIL_FOLDER_ID = '00000000-0000-0000-0000-000000000000';

/** Null for each way of saying "no folder"; any other id as it is. */
export function normalizeFolderId(id: string | null | undefined): string | null {
  return id?.trim() && id !== MOBILE_NIL_FOLDER_ID ? id : null;
}

/** @public */
export function isUnfolderedFolderId(id: string | null | undefined): boolean {
  return normalizeFolderId(id) === null;
}

export function isChatFolder(folder: Pick<ListFolder, 'type'>): boolean {
  return !folder.type || folder.type === 'chat';
}

/** @public */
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
