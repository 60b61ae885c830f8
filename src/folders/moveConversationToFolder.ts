/*
 * Moves a chat into a folder, for the chat list and the chat settings alike.
 *
 * The move shows at once and its PATCH waits in the conversation's write queue, so the last of several quick moves
 * stays. A refusal puts back only this chat, and only when no later move has replaced this one.
 */
import type { QueryKey } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { conversationQuery, conversationsQuery } from '@/api/sharedQueries';
import { patchConversation } from '@/api/storage/conversations';
import { syncConversationFolderCache } from '@/api/storage/syncConversationFolderCache';
import { normalizeFolderId } from '@/core/conversations/folderIds';
import { buildMoveConversationPatch } from '@/core/conversations/list/folderMembers';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { useAppStore } from '@/state/useAppStore';

let movesUnderWay = 0;

/** The open chat's loaded copy wins over its index row, as it does in the lists. */
function shownFolderId(id: string): string | null {
  const record = queryClient.getQueryData(conversationQuery(id).queryKey);
  const row = queryClient.getQueryData(conversationsQuery.queryKey)?.find((entry) => entry.id === id);
  const isOpen = useAppStore.getState().activeConversationId === id;
  const shown = (isOpen ? (record ?? row) : (row ?? record)) ?? useChatSettingsStore.getState().byKey[id];
  return normalizeFolderId(shown?.folderId);
}

export function showConversationInFolder(id: string, folderId: string | null): void {
  const store = useChatSettingsStore.getState();
  // A patch would create a missing entry with the default privacy mode, which the chat would keep once it is opened.
  if (store.byKey[id]) store.patch(id, { folderId });
  syncConversationFolderCache(queryClient, id, folderId);
}

/** Rejects when the portal refuses. After the last of several moves it waits until `staleKeys` are read again. */
export async function moveConversationToFolder(
  id: string,
  folderId: string | null,
  staleKeys: readonly QueryKey[],
): Promise<void> {
  const formerFolderId = shownFolderId(id);
  showConversationInFolder(id, folderId);
  movesUnderWay += 1;
  try {
    await patchConversation(id, buildMoveConversationPatch(folderId));
    announcer.announce(translate(folderId ? 'common.chatList.folder.moved' : 'common.chatList.folder.movedOut'));
  } catch (error) {
    if (shownFolderId(id) === folderId) showConversationInFolder(id, formerFolderId);
    throw error;
  } finally {
    movesUnderWay -= 1;
  }
  // A read would undo on screen the moves that are still on their way.
  if (movesUnderWay === 0) await Promise.all(staleKeys.map((queryKey) => queryClient.invalidateQueries({ queryKey })));
}
