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

const STATES_OF_A_USED_CHAT = new Set(['processing', 'complete', 'error']);

/** Whether only the placeholder title hides this index row, while the server has already answered in the chat. */
export function isHiddenUsedConversation(row: Conversation): boolean {
  return (
    STATES_OF_A_USED_CHAT.has(row.metadata?.llm_state ?? '') &&
    isVerifiedEmptyNewConversationForMobileList(row) &&
    filterVisibleConversations([{ ...row, title: '' }]).length > 0
  );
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
