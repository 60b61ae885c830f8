import type { MaybeConversation } from '@/core/conversations/types';
import { messageHasText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { isConversationActivelyStreaming } from '@/library/conversations/lifecycle/streamingStatus';

/** This `isPlaceholder` is a field of the message itself, not the flag of that name in its metadata. */
type FlaggedMessage = ChatMessage & { isPlaceholder?: boolean };

export function hasInFlightAssistantPlaceholder(messages: readonly FlaggedMessage[] | null | undefined): boolean {
  const last = messages?.at(-1);
  if (last?.role !== 'assistant' || messageHasText(last)) return false;
  return (
    last.isPlaceholder === true ||
    last.durableStreamingStatus === 'streaming' ||
    last.metadata?.isStreamingAssistant === true
  );
}

/** Writing the whole dialog while an answer is under way would overwrite what the server stores of it. */
export function shouldBlockClientFullDialogPut(conversation: MaybeConversation): boolean {
  if (!conversation) return false;
  return (
    conversation.metadata?.llm_state === 'processing' ||
    isConversationActivelyStreaming(conversation) ||
    hasInFlightAssistantPlaceholder(conversation.messages)
  );
}
