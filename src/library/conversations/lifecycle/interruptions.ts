import { isInterruptedAnswer } from '@/core/chat-turn/interruptedAnswers';
import type { Conversation, ConversationMetadata } from '@/core/conversations/types';
import { messageHasText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';

/** The conversation at rest, with `change` applied to the last answer that `matches`. */
function settleLastAnswer(
  conversation: Conversation,
  matches: (answer: ChatMessage) => boolean,
  change: (answer: ChatMessage) => ChatMessage,
): Conversation {
  const position = conversation.messages.findLastIndex((message) => message.role === 'assistant' && matches(message));
  const messages = conversation.messages.map((message, index) => (index === position ? change(message) : message));
  return { ...conversation, messages, streamingStatus: 'idle', isStreaming: false };
}

function wasLeftStreaming(answer: ChatMessage): boolean {
  if (answer.durableStreamingStatus) return answer.durableStreamingStatus === 'streaming';
  return !messageHasText(answer) && Boolean(answer.partialText);
}

/** With no stream left, a model state of "processing" becomes "complete", as does a missing one. */
export function normalizeMetadataAfterInactiveBackendStream({ metadata }: Partial<Conversation>): ConversationMetadata {
  if (!metadata) return { source: 'user', llm_state: 'complete' };
  const state = metadata.llm_state;
  return { ...metadata, llm_state: state && state !== 'processing' ? state : 'complete' };
}

/** For a conversation stored in the middle of an answer, whose stream the server no longer runs. */
export function reconcileInterruptedConversation(conversation: Conversation): Conversation {
  return settleLastAnswer(conversation, wasLeftStreaming, (answer) => ({
    ...answer,
    durableStreamingStatus: 'interrupted',
    metadata: { ...answer.metadata, cancellation_reason: answer.metadata?.cancellation_reason || 'backend_inactive' },
  }));
}

/** Shows a stop at once. The durable status is the server's to change. */
export function markConversationInterruptedLocally(conversation: Conversation, reason = 'user_cancel'): Conversation {
  return settleLastAnswer(
    conversation,
    () => true,
    (answer) => ({
      ...answer,
      metadata: { ...answer.metadata, interrupted_by_user: true, cancellation_reason: reason },
    }),
  );
}

export function hasAnyInterruptedAssistant(messages: readonly ChatMessage[]): boolean {
  return messages.some(isInterruptedAnswer);
}
