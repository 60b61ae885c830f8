import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { fetchConversationIndex } from '@/api/storage/conversationIndex';
import type { Conversation } from '@/core/conversations/types';

export function cachedConversation(conversationId: string | null): Conversation | undefined {
  return conversationId ? queryClient.getQueryData(queryKeys.conversation(conversationId)) : undefined;
}

function cancelRead(conversationId: string): void {
  void queryClient.cancelQueries({ queryKey: queryKeys.conversation(conversationId) });
}

/** A read that is under way began before this record, and would put an older one over it. */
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

/** Whatever is read after this call began after it: now when the conversation is open, else when it is opened. */
export function markConversationStale(conversationId: string): void {
  cancelRead(conversationId);
  void queryClient.invalidateQueries({ queryKey: queryKeys.conversation(conversationId) });
}

export async function refreshIndexForced(sessionEnded: AbortSignal): Promise<void> {
  if (sessionEnded.aborted) return;
  const rows = await fetchConversationIndex({ forceRefresh: true }).catch(() => undefined);
  if (rows && !sessionEnded.aborted) queryClient.setQueryData(queryKeys.conversations, rows);
}
