import type { ChatMessage } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';

/** The message, naming the model that it is sent to. */
export function withModel(message: ChatMessage, { id: modelId }: ModelEntry): ChatMessage {
  return { ...message, metadata: { ...message.metadata, modelId } };
}
