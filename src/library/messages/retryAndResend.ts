import { isAnswerWithText, messageHasText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import {
  assistantHasPersistedCompletionSignals,
  hasCompletedNestedAnswer,
  hasStreamingFlag,
  stripEmptyAssistantPlaceholders,
  type StrippedMessages,
} from './answerState';
import { getUserMessageContentIdentity } from './messageIdentity';
import { findLastUserIndex } from './streamingTail';

/** An answer without text, or one that never lost its mark of streaming. */
export function isDeadAssistantTurnForRetry(message: ChatMessage): boolean {
  return message.role === 'assistant' && (!messageHasText(message) || hasStreamingFlag(message));
}

export function assistantLooksPersistentlyCompleted(message: ChatMessage): boolean {
  return !isDeadAssistantTurnForRetry(message) && assistantHasPersistedCompletionSignals(message);
}

/** True when only unfinished answers follow the user message at the index. */
export function isRetryableOpenAssistantTail(messages: readonly ChatMessage[], userIndex: number): boolean {
  const user = messages[userIndex];
  if (user?.role !== 'user' || hasCompletedNestedAnswer(user)) return false;
  const tail = messages.slice(userIndex + 1);
  return (
    tail.length > 0 &&
    tail.every((message) => message.role === 'assistant' && !assistantLooksPersistentlyCompleted(message))
  );
}

/** Removes empty placeholders anywhere, then the dead answers at the end. */
export function stripTrailingDeadAssistantForRetry(messages?: readonly ChatMessage[] | null): StrippedMessages {
  const stripped = stripEmptyAssistantPlaceholders(messages);
  const end = stripped.messages.findLastIndex((message) => !isDeadAssistantTurnForRetry(message)) + 1;
  return { messages: stripped.messages.slice(0, end), changed: stripped.changed || end < stripped.messages.length };
}

/** Also removes a last answer with text, as long as the server holds no answer to its question. */
export function stripTrailingFailedAssistantForErrorRetry(messages?: readonly ChatMessage[] | null): StrippedMessages {
  const stripped = stripTrailingDeadAssistantForRetry(messages);
  const question = stripped.messages.at(-2);
  const endsWithFailedAnswer =
    stripped.messages.at(-1)?.role === 'assistant' && question?.role === 'user' && !hasCompletedNestedAnswer(question);
  return endsWithFailedAnswer ? { messages: stripped.messages.slice(0, -1), changed: true } : stripped;
}

/** Appends a user message, in place of an earlier attempt to send the same one. */
export function buildResendUserMessageAppend(
  messages: readonly ChatMessage[],
  newMessage: ChatMessage,
  options: { replaceTrailingOptimistic?: boolean } = {},
): ChatMessage[] {
  const userIndex = findLastUserIndex(messages);
  const user = messages[userIndex];
  if (!user) return [...messages, newMessage];

  const isSameText = getUserMessageContentIdentity(user) === getUserMessageContentIdentity(newMessage);
  const replacesTurn =
    userIndex === messages.length - 1
      ? isSameText || options.replaceTrailingOptimistic === true
      : isSameText &&
        !messages.slice(userIndex + 1, -1).some(isAnswerWithText) &&
        isRetryableOpenAssistantTail(messages, userIndex);
  return [...(replacesTurn ? messages.slice(0, userIndex) : messages), newMessage];
}

/** Resending an unanswered message keeps its node id, so that the server doesn't store it twice. */
export function resolveResendUserNodeId(
  messages: readonly ChatMessage[],
  text: string,
  createNodeId: () => string,
): string {
  const userIndex = findLastUserIndex(messages);
  const user = messages[userIndex];
  if (!user?.nodeId || hasCompletedNestedAnswer(user) || isAnswerWithText(messages[userIndex + 1])) {
    return createNodeId();
  }
  const isSameText = getUserMessageContentIdentity(user) === getUserMessageContentIdentity({ content: text });
  return isSameText ? user.nodeId : createNodeId();
}
