/** What a read of storage says about one question and its answers. */
import { isSameAnswer } from '@/core/dialog/branching/branchPoints';
import { ROOT_PARENT_ID } from '@/core/dialog/nodeIds';
import { getMessageIdentity } from '@/core/messages/messageIdentity';
import { messageHasText } from '@/core/messages/messageText';
import { collectMessagesDeep, responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';

type Messages = readonly ChatMessage[];

export function positionOf(messages: Messages, question: ChatMessage): number {
  const identity = getMessageIdentity(question);
  return messages.findLastIndex((message) => getMessageIdentity(message) === identity);
}

/** Also finds a question that is stored in a branch which isn't shown. */
export function findStoredQuestion(stored: Messages, question: ChatMessage): ChatMessage | undefined {
  const onPath = stored[positionOf(stored, question)];
  if (onPath) return onPath;
  const everywhere = collectMessagesDeep(stored);
  return everywhere[positionOf(everywhere, question)];
}

/** Some portals store an answer while it grows. Such a copy is not the end of its turn. */
export function isGrowingAnswer(message: ChatMessage | undefined): boolean {
  return message?.role === 'assistant' && message.durableStreamingStatus === 'streaming';
}

export function isFailedAnswer(message: ChatMessage): boolean {
  return message.durableStreamingStatus === 'error';
}

/** All versions of the question's answer, with the shown one last. That one may be listed twice. */
export function answersTo(stored: Messages, question: ChatMessage): ChatMessage[] {
  const storedQuestion = findStoredQuestion(stored, question);
  if (!storedQuestion) return [];
  const position = stored.indexOf(storedQuestion);
  const shown = position < 0 ? undefined : stored[position + 1];
  return [...responsesWithRole(storedQuestion, 'assistant'), ...(shown?.role === 'assistant' ? [shown] : [])];
}

export function endedAnswersTo(stored: Messages, question: ChatMessage): ChatMessage[] {
  const hasEnded = (answer: ChatMessage) => messageHasText(answer) || Boolean(answer.durableStreamingStatus);
  return answersTo(stored, question).filter((answer) => hasEnded(answer) && !isGrowingAnswer(answer));
}

export function answerIds(answers: Messages): string[] {
  return answers.flatMap(({ nodeId }) => nodeId ?? []);
}

/**
 * The answer as the list holds it now. Storage gives it ids of its own, so a copy from before that is known by the
 * question in front of it.
 */
export function findShownAnswer(shown: Messages, answer: ChatMessage): ChatMessage | undefined {
  const same = shown.find((message) => isSameAnswer(message, answer));
  const questionId = answer.metadata?.questionNodeId;
  if (same || !questionId) return same;
  return shown.find(({ role }, position) => role === 'assistant' && shown[position - 1]?.nodeId === questionId);
}

/** The answer with which a turn ended: completed, stopped or failed. `earlierAnswerIds` were stored before the turn. */
export function findStoredEnd(
  stored: Messages,
  question: ChatMessage,
  earlierAnswerIds: readonly string[] = [],
): ChatMessage | undefined {
  // While the newest version still grows, an ended one belongs to an earlier turn.
  if (isGrowingAnswer(answersTo(stored, question).at(-1))) return undefined;
  return endedAnswersTo(stored, question).findLast(({ nodeId }) => !nodeId || !earlierAnswerIds.includes(nodeId));
}

/** The last question, if storage holds no end of its turn. */
export function findUnansweredQuestion(stored: Messages): ChatMessage | undefined {
  const last = isGrowingAnswer(stored.at(-1)) ? stored.at(-2) : stored.at(-1);
  return last?.role === 'user' && !findStoredEnd(stored, last) ? last : undefined;
}

/**
 * The chat went on without the question's answer, for example on another device: behind it, in another branch, or with
 * another first message.
 */
export function wasPassedOver(stored: Messages, question: ChatMessage): boolean {
  const position = positionOf(stored, question);
  const isOtherRoot = question.parentNodeId === ROOT_PARENT_ID && stored.length > 0;
  if (position < 0) return isOtherRoot || findStoredQuestion(stored, question) !== undefined;
  return stored[position + 1]?.role === 'user';
}

export function withoutResponses(message: ChatMessage): ChatMessage {
  const { responses, ...rest } = message;
  return responses ? rest : message;
}
