import type { Conversation } from '@/core/conversations/types';

/** The fields of an information view. Dates stay as they are stored. */
export function formatConversationInfo(conversation: Conversation, folderName?: string | null) {
  return {
    title: conversation.title || 'Untitled chat',
    created: conversation.creation_timestamp,
    modified: conversation.last_modified_timestamp,
    folder: folderName ?? undefined,
    model: conversation.model?.name || conversation.model?.id,
    messageCount: conversation.messages.length,
  };
}
