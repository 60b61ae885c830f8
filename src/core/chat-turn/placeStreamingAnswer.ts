import { resolveRegenerateStreamTargetIndex } from '@/core/dialog/branching/regenerateOperation';
import type { RegenerateStreamTarget } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';

const STREAMING_PLACEHOLDER: ChatMessage = {
  role: 'assistant',
  content: '',
  metadata: { id: 'streaming-placeholder' },
};

/** The list to render while an answer streams, and the row that shows it. That row fetches the growing text itself. */
export function placeStreamingAnswer(
  messages: ChatMessage[],
  regenerateTarget?: RegenerateStreamTarget,
): { messages: ChatMessage[]; streamingIndex: number } {
  const targetIndex = resolveRegenerateStreamTargetIndex(messages, regenerateTarget);
  if (targetIndex >= 0) return { messages, streamingIndex: targetIndex };
  return { messages: [...messages, STREAMING_PLACEHOLDER], streamingIndex: messages.length };
}
