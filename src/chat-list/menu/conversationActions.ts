/*
 * What a conversation's menu does at the portal. Nothing changes on screen before the portal has agreed.
 * Then the change is written into the cache, so that it shows even when the reload after it fails.
 */
import type { QueryClient } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { saveConversationPin } from '@/api/settings/chatListSettings';
import { conversationsQuery } from '@/api/sharedQueries';
import { deleteConversation, patchConversation } from '@/api/storage/conversations';
import { patchCachedConversation } from '@/api/storage/patchCachedConversation';
import { forgetDeletedChat } from '@/state/forgetDeletedChat';
import { useAppStore } from '@/state/useAppStore';

/** What every action on a chat or a folder reads again. */
export const CHAT_LIST_KEYS = [queryKeys.conversations, queryKeys.settings, queryKeys.multiDialogIndex];

/** A reload that fails doesn't reject. */
export async function refreshChatLists(cache: QueryClient): Promise<void> {
  await Promise.all(CHAT_LIST_KEYS.map((queryKey) => cache.invalidateQueries({ queryKey })));
}

export async function pinChat(cache: QueryClient, id: string, pinned: boolean): Promise<void> {
  await saveConversationPin(id, pinned);
  await refreshChatLists(cache);
}

export async function renameChat(cache: QueryClient, id: string, title: string): Promise<void> {
  await patchConversation(id, { title });
  patchCachedConversation(id, { title }, cache);
  await refreshChatLists(cache);
}

export async function deleteChat(cache: QueryClient, id: string): Promise<void> {
  await deleteConversation(id);
  const { activeConversationId, setActiveConversationId } = useAppStore.getState();
  if (activeConversationId === id) setActiveConversationId(null);
  void forgetDeletedChat(id);
  cache.setQueryData(conversationsQuery.queryKey, (rows) => rows?.filter((row) => row.id !== id));
  await refreshChatLists(cache);
  // The cached copy is removed last, or a screen that still showed the chat would read it again.
  cache.removeQueries({ queryKey: queryKeys.conversation(id) });
}
