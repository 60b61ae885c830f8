import type { MaybeConversation } from '@/core/conversations/types';

export function hasPersistedBackendRecord(conversation: MaybeConversation): boolean {
  return conversation?.hasPersistedRecord === true || conversation?.saved === true;
}

/** A conversation that only parks unsent composer content on the server. */
export function isDraftConversation(conversation: MaybeConversation): boolean {
  return conversation?.metadata?.is_draft === true;
}
