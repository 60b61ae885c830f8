import type { ListFolder } from './types';

/** How the server writes "no folder". */
export const MOBILE_NIL_FOLDER_ID = '00000000-0000-0000-0000-000000000000';

/** Null for each way of saying "no folder"; any other id as it is. */
export function normalizeFolderId(id: string | null | undefined): string | null {
  return id?.trim() && id !== MOBILE_NIL_FOLDER_ID ? id : null;
}

export function isChatFolder(folder: Pick<ListFolder, 'type'>): boolean {
  return !folder.type || folder.type === 'chat';
}
