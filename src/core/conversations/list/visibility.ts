import { isAgentConversationSourceMetadata } from '@/core/conversations/agentConversations';
import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { Conversation } from '@/core/conversations/types';

export function isSoftDeletedConversation(conversation: Partial<Conversation>): boolean {
  return Boolean(conversation.metadata?.retention?.softDeletedAt);
}

/**
 * An index row has no messages, but their number or, on some portals, only the state of its last turn. A used chat keeps
 * the placeholder title until the server names it.
 */
export function isVerifiedEmptyNewConversationForMobileList(conversation: Partial<Conversation>): boolean {
  const { title, messages, totalMessages, metadata } = conversation;
  const { llm_state: state = 'created' } = metadata ?? {};
  const isUnused = totalMessages === undefined ? state === 'created' : totalMessages === 0;
  return isPlaceholderNewConversationTitle(title) && !messages?.length && isUnused;
}

export function filterVisibleConversations(conversations: readonly Conversation[]): Conversation[] {
  return conversations.filter(
    (conversation) =>
      conversation.id &&
      !isAgentConversationSourceMetadata(conversation.metadata) &&
      !isSoftDeletedConversation(conversation) &&
      !isVerifiedEmptyNewConversationForMobileList(conversation),
  );
}
