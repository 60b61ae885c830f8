import type { ChatMessage } from '@/core/messages/types';
import { findLastUserIndex } from '@/library/messages/streamingTail';
import { isStreamingAssistantCandidate } from './streamingPositions';
import { stripStreamingAssistantMetadataFromMessages } from './stripStreamingMarks';

function isReplaceable(message: ChatMessage | undefined): boolean {
  if (message?.role !== 'assistant' || message.metadata?.isInternalToolResult) return false;
  return isStreamingAssistantCandidate(message);
}

function countKept(messages: readonly ChatMessage[]): number {
  const tailStart = findLastUserIndex(messages) + 1;
  const last = messages.at(-1);
  if (tailStart > 0 && messages.slice(tailStart).every(isReplaceable)) return tailStart;
  const replacesLast = tailStart === 0 ? last?.role === 'assistant' : isReplaceable(last);
  return messages.length - (replacesLast ? 1 : 0);
}

/** Puts the final answer in the place of what was streamed for the last question. */
export function mergeFinalAssistantForLatestUser(messages: readonly ChatMessage[], final: ChatMessage): ChatMessage[] {
  return stripStreamingAssistantMetadataFromMessages([...messages.slice(0, countKept(messages)), final]);
}
