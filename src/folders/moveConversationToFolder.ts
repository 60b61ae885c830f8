/*
 * Moves a chat into a folder, for the chat list and the chat settings alike.
 *
 * The move shows at once and its PATCH waits in the conversation's write queue, so the last of several quick moves
 * stays. A refusal puts back only this chat, only when no later move has replaced this one, and to the folder that the
 * portal last confirmed: the folder shown before may itself have been refused.
 */
import type { QueryKey } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { perSession } from '@/api/session/sessionSignal';
import { conversationQuery, conversationsQuery } from '@/api/sharedQueries';
import { patchConversation } from '@/api/storage/conversations';
import { syncConversationFolderCache } from '@/api/storage/syncConversationFolderCache';
import { normalizeFolderId } from '@/core/conversations/folderIds';
import { buildMoveConversationPatch } from '@/core/conversations/list/folderMembers';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { useAppStore } from '@/state/useAppStore';

type Move = { folderId: string | null };
type PendingMoves = { confirmedFolderId: string | null; latest: Move };

const pendingMoves = perSession(() => new Map<string, PendingMoves>());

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

/** Rejects when the portal refuses. After a success it waits until the entries of `staleKeys` are read again. */
export async function moveConversationToFolder(
  id: string,
  folderId: string | null,
  staleKeys: readonly QueryKey[],
): Promise<void> {
  const allPending = pendingMoves();
  const move: Move = { folderId };
  const pending = allPending.get(id) ?? { confirmedFolderId: shownFolderId(id), latest: move };
  pending.latest = move;
  allPending.set(id, pending);
  showConversationInFolder(id, folderId);

  try {
    await patchConversation(id, buildMoveConversationPatch(folderId));
    pending.confirmedFolderId = folderId;
    announcer.announce(translate(folderId ? 'common.chatList.folder.moved' : 'common.chatList.folder.movedOut'));
    // A read that ended during the PATCH may have brought the former folder back.
    if (pending.latest === move) showConversationInFolder(id, folderId);
  } catch (error) {
    const isStillShown = pending.latest === move && shownFolderId(id) === folderId;
    if (isStillShown) showConversationInFolder(id, pending.confirmedFolderId);
    throw error;
  } finally {
    if (pending.latest === move) allPending.delete(id);
  }

  const reads = staleKeys.map((queryKey) => queryClient.invalidateQueries({ queryKey }));
  // These reads don't know the moves that are still on their way, and must not undo them on screen.
  for (const [otherId, { latest }] of allPending) showConversationInFolder(otherId, latest.folderId);
  await Promise.all(reads);
}
