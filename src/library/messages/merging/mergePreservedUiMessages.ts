import { getMessageIdentity } from '@/core/messages/messageIdentity';
import { messageHasText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { hasStreamingFlag } from '@/library/messages/answerState';
import {
  createAssistantStreamingPlaceholderMessage,
  flagAsPlaceholder,
  hasTrailingAssistantStreamingPlaceholder,
  isWaitingPlaceholder,
} from '@/library/messages/streamingPlaceholder';
import { findLastUserIndex, findTrailingStreamingAssistantIndex } from '@/library/messages/streamingTail';
import { mergeEphemeralUiMetadata, reconcileUiPlaceholderWithPollTail } from './ephemeralMetadata';

function findTailAnswerIndex(messages: readonly ChatMessage[]): number {
  const lastUserIndex = findLastUserIndex(messages);
  const lastAnswerIndex = messages.findLastIndex((message) => message.role === 'assistant');
  const isTail = lastUserIndex < 0 ? lastAnswerIndex === messages.length - 1 : lastAnswerIndex > lastUserIndex;
  return isTail ? lastAnswerIndex : -1;
}

/** The position of the polled answer that takes over from the shown streaming one, or -1. */
function findSuccessorIndex(poll: readonly ChatMessage[], settled: readonly ChatMessage[], shownTail?: ChatMessage) {
  if (!shownTail || (messageHasText(shownTail) && shownTail.metadata?.isPlaceholder !== true)) return -1;
  const index = findTailAnswerIndex(poll);
  const answer = poll[index];
  if (!answer || !messageHasText(answer)) return index;

  // A poll that hasn't seen the new question yet ends with the previous answer, which must not be shown twice.
  const identity = getMessageIdentity(answer);
  const copiesIn = (messages: readonly ChatMessage[]) =>
    messages.filter((message) => getMessageIdentity(message) === identity).length;
  return copiesIn(poll) > copiesIn(settled) ? index : -1;
}

function groupPositionsByIdentity(messages: readonly ChatMessage[], skipped: readonly number[]) {
  const groups = new Map<string, number[]>();
  messages.forEach((message, index) => {
    if (skipped.includes(index)) return;
    const identity = getMessageIdentity(message);
    const group = groups.get(identity);
    if (group) group.push(index);
    else groups.set(identity, [index]);
  });
  return groups;
}

/** Merges a list read while polling into the shown one: shown order and keys, the server's content. */
export function mergePreservedUiMessages(poll: ChatMessage[], shown: ChatMessage[]): ChatMessage[] {
  if (shown.length === 0) return poll;
  if (poll.length === 0) return shown;

  const shownTailIndex = findTrailingStreamingAssistantIndex(shown);
  const shownTail = shown[shownTailIndex];
  const settled = shown.filter((message, index) => index !== shownTailIndex && !isWaitingPlaceholder(message));
  const pollStreamingIndex = findTrailingStreamingAssistantIndex(poll);
  const successorIndex = findSuccessorIndex(poll, settled, shownTail);

  const pool = groupPositionsByIdentity(poll, [pollStreamingIndex, successorIndex]);
  const taken = new Set<number>();
  const merged = settled.map((message) => {
    const position = pool.get(getMessageIdentity(message))?.shift() ?? -1;
    const polled = poll[position];
    if (!polled) return message;
    taken.add(position);
    return mergeEphemeralUiMetadata(polled, message);
  });
  poll.forEach((polled, index) => {
    if (taken.has(index)) return;
    merged.push(shownTail && index === successorIndex ? reconcileUiPlaceholderWithPollTail(shownTail, polled) : polled);
  });

  const last = merged.at(-1);
  const pollHasNoAnswer = pollStreamingIndex < 0 && successorIndex < 0;
  if (last?.role === 'user' && !last.pending && pollHasNoAnswer && hasTrailingAssistantStreamingPlaceholder(shown)) {
    const placeholder = createAssistantStreamingPlaceholderMessage();
    return [...merged, shownTail ? mergeEphemeralUiMetadata(placeholder, shownTail) : placeholder];
  }
  if (last?.role === 'assistant' && !messageHasText(last) && !hasStreamingFlag(last)) {
    return [...merged.slice(0, -1), flagAsPlaceholder(last)];
  }
  return merged;
}
