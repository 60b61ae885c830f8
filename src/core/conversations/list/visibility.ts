import { isAgentConversationSourceMetadata } from '@/core/conversations/agentConversations';
import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { Conversation } from '@/core/conversations/types';

export function isSoftDeletedConversation(conversation: Partial<Conversation>): boolean {
  return Boolean(conversation.metadata?.retention?.softDeletedAt);
}

/**
 * An index row has no messages, but their number. On some portals only the state of its last turn, or the time of its
 * last change, tells that it was used. A used chat keeps the placeholder title until the server names it.
 */
export function isVerifiedEmptyNewConversationForMobileList(conversation: Partial<Conversation>): boolean {
  const { title, messages, totalMessages, metadata, creation_timestamp: created = '' } = conversation;
  const wasChanged = (conversation.last_modified_timestamp ?? '') > created;
  const wasUsed = metadata?.llm_state ? metadata.llm_state !== 'created' : wasChanged;
  return isPlaceholderNewConversationTitle(title) && !messages?.length && !(totalMessages ?? wasUsed);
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
