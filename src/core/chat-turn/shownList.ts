/** The shown list: what was last read from storage, with the messages that storage doesn't have yet. */
import { resolveRegenerateStreamTargetIndex } from '@/core/dialog/branching/regenerateOperation';
import { ROOT_PARENT_ID } from '@/core/dialog/nodeIds';
import type { RegenerateStreamTarget } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import { hasInterruptedTrailingAssistant } from './interruptedAnswers';
import { isHidden, type OutboxMessage } from './outboxMessage';
import type { SendArgs } from './requestTypes';
import { answersTo, findStoredEnd, findStoredQuestion, positionOf, withoutResponses } from './storedAnswers';

type Send = Pick<SendArgs, 'userMessage' | 'operation'>;

/** An answer that is being written, or that storage doesn't hold yet. */
export type LocalAnswer = {
  question: ChatMessage;
  /** The stored answer in whose place a regenerated one stands. */
  target?: RegenerateStreamTarget;
  /** Missing while the answer streams behind the list. */
  message?: ChatMessage;
  /** The versions of the answer that were stored before it. */
  earlierAnswerIds?: string[];
};

/** Returns the answers that storage doesn't hold yet. */
export function unstoredAnswers(stored: readonly ChatMessage[], answers: readonly LocalAnswer[]): LocalAnswer[] {
  return answers.filter(({ question, earlierAnswerIds }) => !findStoredEnd(stored, question, earlierAnswerIds));
}

/**
 * The stored conversation has gone on behind the question and its answer, which is therefore final. What has streamed
 * since then answers a later question. A regenerated answer may stand in the middle of a chat.
 */
function isSuperseded(stored: readonly ChatMessage[], answer: LocalAnswer): boolean {
  const { question, target, message, earlierAnswerIds } = answer;
  if (!message || target) return false;
  const position = positionOf(stored, question);
  const goesOn = position >= 0 && stored[position + 2]?.role === 'user';
  return goesOn && !!findStoredEnd(stored, question, earlierAnswerIds);
}

function placeAnswer(list: ChatMessage[], { question, target, message }: LocalAnswer): ChatMessage[] {
  const shown = message ? [message] : [];
  const replaced = resolveRegenerateStreamTargetIndex(list, target);
  if (replaced >= 0) return [...list.slice(0, replaced), ...shown, ...list.slice(replaced + 1)];

  const position = positionOf(list, question);
  const asked = list[position];
  if (!asked) return list;
  const behind = message ? list.slice(position + (list[position + 1]?.role === 'assistant' ? 2 : 1)) : [];
  return [...list.slice(0, position), withoutResponses(asked), ...shown, ...behind];
}

function placeQuestion(list: ChatMessage[], { args }: OutboxMessage): ChatMessage[] {
  return positionOf(list, args.userMessage) < 0 ? withUnsentQuestion(list, args) : list;
}

/**
 * Returns the list that the chat shows. What was read last may be behind the chat or ahead of it, and neither moves or
 * doubles a local message.
 */
export function placeLocalMessages(
  stored: ChatMessage[],
  outbox: readonly OutboxMessage[],
  answers: readonly LocalAnswer[],
): ChatMessage[] {
  const hidden = outbox.filter(isHidden).map(({ args }) => args.userMessage.nodeId);
  const known = hidden.length > 0 ? stored.filter(({ nodeId }) => !hidden.includes(nodeId)) : stored;
  const asked = outbox.filter((message) => !isHidden(message)).reduce(placeQuestion, known);
  return answers.filter((answer) => !isSuperseded(stored, answer)).reduce(placeAnswer, asked);
}

/**
 * A request can fail after the server took it. An edited first message is stored before its request, so only an answer
 * proves that the request arrived.
 */
export function wasTakenAfterAll(stored: readonly ChatMessage[], { userMessage, operation }: Send): boolean {
  return operation ? answersTo(stored, userMessage).length > 0 : !!findStoredQuestion(stored, userMessage);
}

/** The client stores an edited first message itself, before it asks for the answer. */
export function isRootEdit({ operation }: Send): boolean {
  return operation?.branchingContext.parentNodeId === ROOT_PARENT_ID;
}

/** An edit belongs in the place of the message it replaces, not behind that message's answers. */
function withUnsentQuestion(stored: ChatMessage[], send: Send): ChatMessage[] {
  const { userMessage, operation } = send;
  if (isRootEdit(send)) return [userMessage];
  const parent = operation ? stored.findIndex(({ nodeId }) => nodeId === operation.branchingContext.targetNodeId) : -1;
  return [...(parent < 0 ? stored : stored.slice(0, parent + 1)), userMessage];
}

export function holdsStoppedTurn(stored: readonly ChatMessage[], question?: ChatMessage): boolean {
  return hasInterruptedTrailingAssistant(stored) && (!question || positionOf(stored, question) >= 0);
}
