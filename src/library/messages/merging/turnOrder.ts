import { isAnswerWithText, messageHasText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { hasCompletedNestedAnswer, hasStreamingFlag } from '@/library/messages/answerState';
import { deduplicateMessages } from '@/library/messages/messageDuplicates';
import { getUserMessageContentIdentity } from '@/library/messages/messageIdentity';

function swapWithNext(messages: readonly ChatMessage[], index: number): ChatMessage[] {
  return [...messages.slice(0, index), ...messages.slice(index, index + 2).reverse(), ...messages.slice(index + 2)];
}

/** Puts an answer back behind its question when a merge left it in front. */
export function normalizeFlatMessageTurnOrder(messages: ChatMessage[]): ChatMessage[] {
  if (messages.length < 2) return messages;
  const answerIndex = messages.findLastIndex(
    (message) => message.role === 'assistant' && (hasStreamingFlag(message) || messageHasText(message)),
  );
  const answer = messages[answerIndex];
  if (answer && hasStreamingFlag(answer) && messages[answerIndex + 1]?.role === 'user') {
    return swapWithNext(messages, answerIndex);
  }
  const onlyUserIsLast = messages.findIndex((message) => message.role === 'user') === messages.length - 1;
  if (onlyUserIsLast && isAnswerWithText(messages.at(-2))) return swapWithNext(messages, messages.length - 2);
  return [...messages];
}

function isUnansweredUserMessage(message: ChatMessage): boolean {
  return message.role === 'user' && !hasCompletedNestedAnswer(message);
}

/** Of equal questions in a row that have no answer, the first stays. */
export function deduplicateAdjacentRetryUserMessages(messages: readonly ChatMessage[]): ChatMessage[] {
  const kept: ChatMessage[] = [];
  for (const message of messages) {
    const previous = kept.at(-1);
    const repeatsPrevious =
      previous !== undefined &&
      isUnansweredUserMessage(previous) &&
      isUnansweredUserMessage(message) &&
      getUserMessageContentIdentity(previous) === getUserMessageContentIdentity(message);
    if (!repeatsPrevious) kept.push(message);
  }
  return kept;
}

/** Mends the order and removes the duplicates that a merge can leave. */
export function sanitizePollMergedMessages(messages: ChatMessage[]): ChatMessage[] {
  return deduplicateAdjacentRetryUserMessages(deduplicateMessages(normalizeFlatMessageTurnOrder(messages)));
}
