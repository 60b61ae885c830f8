import type { MaybeConversation } from '@/core/conversations/types';

export function hasPersistedBackendRecord(conversation: MaybeConversation): boolean {
  return conversation?.hasPersistedRecord === true || conversation?.saved === true;
}

/** A new chat that lives only on this device so far. */
export function isPreCreateDraftConversation(conversation: MaybeConversation): boolean {
  return !hasPersistedBackendRecord(conversation);
}

/** A new chat whose server record is being created. */
export function isPendingOptimisticNewChat(conversation: MaybeConversation): boolean {
  return conversation?.metadata?.pendingCreate === true;
}

/** A conversation that only parks unsent composer content on the server. */
export function isDraftConversation(conversation: MaybeConversation): boolean {
  return conversation?.metadata?.is_draft === true;
}

export function isDraftChat(conversation: MaybeConversation): boolean {
  return isDraftConversation(conversation);
}
