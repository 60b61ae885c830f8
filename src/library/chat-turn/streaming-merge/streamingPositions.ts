import { messageHasText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { assistantHasPersistedCompletionSignals } from '@/library/messages/answerState';
import { hasAssistantStreamingPlaceholder } from '@/library/messages/streamingPlaceholder';
import { findLastUserIndex } from '@/library/messages/streamingTail';

type Messages = readonly ChatMessage[];
export type TurnStatus = { streamingStatus?: string | null };
type ConversationStatus = TurnStatus & { isConversationStreaming?: boolean };

export const findLastUserIndexInMessages = findLastUserIndex;

/** Goes by the flag alone, which a finished answer may still carry. */
export function isStreamingAssistantCandidate(message: ChatMessage | undefined): boolean {
  return Boolean(message?.metadata?.isStreamingAssistant);
}

/** The position of the last question's newest answer, whether or not it still streams, or -1. */
export function getActiveStreamingAssistantIndex(messages: Messages): number {
  const lastUserIndex = findLastUserIndex(messages);
  if (lastUserIndex < 0) return messages.at(-1)?.role === 'assistant' ? messages.length - 1 : -1;
  return messages.findLastIndex((message, index) => index > lastUserIndex && message.role === 'assistant');
}

/** The turn's answer, or while it streams one that a newer question has overtaken; -1 for none. */
export function getInFlightStreamingAssistantIndex(messages: Messages, { streamingStatus }: TurnStatus = {}): number {
  const activeIndex = getActiveStreamingAssistantIndex(messages);
  if (activeIndex >= 0 || streamingStatus !== 'streaming') return activeIndex;

  // A message that was sent during the answer comes after it.
  for (let index = findLastUserIndex(messages) - 1; index >= 0; index--) {
    const message = messages[index];
    if (message?.role !== 'assistant') continue;
    if (message.metadata?.isStreamingAssistant === true) {
      if (!assistantHasPersistedCompletionSignals(message)) return index;
    } else if (messageHasText(message)) {
      break;
    }
  }
  return -1;
}

/** Tells which message is the turn's answer, not whether that still streams. */
export function isActiveStreamingAssistantMessage(messages: Messages, index: number, status?: TurnStatus): boolean {
  return messages[index]?.role === 'assistant' && index === getInFlightStreamingAssistantIndex(messages, status);
}

function isStreamingAt(messages: Messages, index: number, status: ConversationStatus): boolean {
  return Boolean(status.isConversationStreaming) && isActiveStreamingAssistantMessage(messages, index, status);
}

/** True while an answer is under way that has no message in the list yet. */
export function shouldShowFallbackStreamingLoader(messages: Messages, status: ConversationStatus): boolean {
  if (!status.isConversationStreaming || hasAssistantStreamingPlaceholder(messages)) return false;
  return getInFlightStreamingAssistantIndex(messages, status) < 0;
}

export function isAssistantMessageAwaitingVisibleContent(
  message: ChatMessage,
  index: number,
  messages: Messages,
  status: ConversationStatus,
): boolean {
  if (message.role !== 'assistant' || messageHasText(message)) return false;
  return message.metadata?.isPlaceholder === true || isStreamingAt(messages, index, status);
}

export function getAssistantModelDisplayFlags(
  messages: Messages,
  index: number,
  role: string,
  status: ConversationStatus & { isAwaitingContent?: boolean },
): { isInFlightAssistant: boolean; isTailAssistant: boolean } {
  if (role !== 'assistant') return { isInFlightAssistant: false, isTailAssistant: false };
  return {
    isInFlightAssistant: Boolean(status.isAwaitingContent) || isStreamingAt(messages, index, status),
    isTailAssistant: index === getActiveStreamingAssistantIndex(messages),
  };
}
