import type { Conversation } from '@/core/conversations/types';

/** What belongs to a conversation's content or to its running turn, as opposed to its settings. */
const CONTENT_FIELDS = [
  'draft',
  'isStreaming',
  'streamingStatus',
  'expectedStreamingSessionId',
  'expectedStreamingSessionCreatedAt',
  'expectedTriggeringUserNodeId',
  'pendingStreamingAnchor',
  'pollingPreserveInFlightAssistant',
  'hasUnreadContent',
  'aiIndex',
  'compactionCheckpoints',
  'activeDialogIndex',
  'dialogBranchMetadata',
  'hasMoreMessages',
  'totalMessages',
  'loadedMessages',
  '_serverDecryption',
];

/** Returns an unsaved new chat with the conversation's model, prompt, folder and other settings. */
export function toEmptyComposeShellFromConversation(conversation: Conversation, id: string): Conversation {
  const { is_draft: _isDraft, pendingCreate: _pending, ...metadata } = conversation.metadata ?? { source: 'user' };
  const now = new Date().toISOString();
  const shell = {
    ...conversation,
    id,
    title: 'New Conversation',
    messages: [],
    metadata,
    saved: false,
    hasPersistedRecord: false,
    messagesLoaded: true,
    last_modified_timestamp: now,
    creation_timestamp: now,
  };
  for (const field of CONTENT_FIELDS) Reflect.deleteProperty(shell, field);
  return shell;
}
