import { isAgentConversationSourceMetadata } from '@/core/conversations/agentConversations';
import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { Conversation } from '@/core/conversations/types';

export function isSoftDeletedConversation(conversation: Partial<Conversation>): boolean {
  return Boolean(conversation.metadata?.retention?.softDeletedAt);
}

/** Index rows carry no messages, so every row with a placeholder title counts. */
export function isVerifiedEmptyNewConversationForMobileList(conversation: Partial<Conversation>): boolean {
  return isPlaceholderNewConversationTitle(conversation.title) && !conversation.messages?.length;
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
