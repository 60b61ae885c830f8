import { isAnswerWithText, messageHasText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { isStreamingAssistantMessage } from './answerState';

export function findLastUserIndex(messages: readonly ChatMessage[]): number {
  return messages.findLastIndex((message) => message.role === 'user');
}

/** The position of the answer in progress, or -1. */
export function findTrailingStreamingAssistantIndex(messages: readonly ChatMessage[]): number {
  const lastUserIndex = findLastUserIndex(messages);
  for (let index = messages.length - 1; index > lastUserIndex; index--) {
    const message = messages[index];
    if (message && isStreamingAssistantMessage(message)) return index;
    if (isAnswerWithText(message)) break;
  }
  // A message sent while the answer is still awaited comes after it.
  for (let index = lastUserIndex - 1; index >= 0; index--) {
    const message = messages[index];
    if (message?.role !== 'assistant') continue;
    if (messageHasText(message)) break;
    if (message.metadata?.isStreamingAssistant === true) return index;
  }
  return -1;
}

/** The missing ones come before the answer in progress, or else last. */
export function insertMissingUiUserMessages(messages: ChatMessage[], missing: readonly ChatMessage[]): ChatMessage[] {
  if (missing.length === 0) return messages;
  const streamingIndex = findTrailingStreamingAssistantIndex(messages);
  const cut = streamingIndex < 0 ? messages.length : streamingIndex;
  return [...messages.slice(0, cut), ...missing, ...messages.slice(cut)];
}
