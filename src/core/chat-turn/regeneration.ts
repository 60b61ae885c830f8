import { replaceAssistantWithRegeneratePlaceholder } from '@/core/dialog/branching/regenerateOperation';
import type { RegenerateStreamTarget } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';

/** A further version of an answer. It is streamed into `placeholder`, which stands in the place of `oldAnswer`. */
export type Regeneration = { target: RegenerateStreamTarget; oldAnswer: ChatMessage; placeholder: ChatMessage };

/** Returns nothing when the list doesn't hold the answer. */
export function regenerationOf(list: ChatMessage[], answer: ChatMessage, modelId?: string): Regeneration | undefined {
  const { messages, targetIndex } = replaceAssistantWithRegeneratePlaceholder(list, answer, modelId);
  const [oldAnswer, placeholder] = [list[targetIndex], messages[targetIndex]];
  const target = { nodeId: answer.nodeId, metadataId: answer.metadata?.id, targetIndex };
  return oldAnswer && placeholder && { target, oldAnswer, placeholder };
}
