import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { fetchConversationIndex } from '@/api/storage/conversationIndex';
import type { Conversation } from '@/core/conversations/types';

export function cachedConversation(conversationId: string | null): Conversation | undefined {
  return conversationId ? queryClient.getQueryData(queryKeys.conversation(conversationId)) : undefined;
}

/** Whoever waits for the read gets an error. By default it would be the cached record, as if that had been read. */
function cancelRead(conversationId: string): void {
  void queryClient.cancelQueries({ queryKey: queryKeys.conversation(conversationId) }, { silent: true });
}

/** Caches a record and cancels a read under way, which would overwrite it with an older one. */
export function cacheConversation(conversationId: string, record: Conversation): Conversation {
  cancelRead(conversationId);
  return queryClient.setQueryData<Conversation>(queryKeys.conversation(conversationId), record) ?? record;
}

export function forgetConversation(conversationId: string): void {
  queryClient.removeQueries({ queryKey: queryKeys.conversation(conversationId) });
}

export function markIndexStale(): void {
  void queryClient.invalidateQueries({ queryKey: queryKeys.conversations });
}

/** Cancels a read under way and has the conversation read afresh: now if it is open, else when it is opened. */
export function markConversationStale(conversationId: string): void {
  cancelRead(conversationId);
  void queryClient.invalidateQueries({ queryKey: queryKeys.conversation(conversationId) });
}

export async function refreshIndexForced(sessionEnded: AbortSignal): Promise<void> {
  if (sessionEnded.aborted) return;
  const rows = await fetchConversationIndex({ forceRefresh: true }).catch(() => undefined);
  if (rows && !sessionEnded.aborted) queryClient.setQueryData(queryKeys.conversations, rows);
}
