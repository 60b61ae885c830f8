import { isAnswerWithText } from '@/core/messages/messageText';
import { collectMessagesDeep, responsesOf } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import {
  confirmSaveFromStorageReload,
  findLastAssistantDeep,
  messagesMatchForSaveVerification,
  type MessageHolder,
} from './saveVerification';
import { findStoredEnd, isGrowingAnswer } from './storedAnswers';

type Stored = MessageHolder | null | undefined;

export const RECENTLY_COMPLETED_WINDOW_MS = 8000;

export function isStorageSaveVerified(stored: Stored, expected: readonly ChatMessage[]): boolean {
  return !!stored && confirmSaveFromStorageReload(stored, { messages: expected });
}

/** For a turn that ended without text: any stored reply will do. */
export function shouldAdoptStorageForEmptyFinalText(stored: Stored, expected: readonly ChatMessage[]): boolean {
  const reply = findLastAssistantDeep(stored?.messages ?? []);
  if (!reply || expected.length === 0 || expected.at(-1)?.role === 'assistant') return false;
  return isStorageSaveVerified(stored, [...expected, reply]);
}

function findAnswersBehind(stored: readonly ChatMessage[], question: ChatMessage | undefined): ChatMessage[] {
  if (!question) return stored.filter(isAnswerWithText);
  const isQuestion = (message: ChatMessage) => messagesMatchForSaveVerification(message, question);
  const position = stored.findLastIndex(isQuestion);
  const storedQuestion = stored[position] ?? collectMessagesDeep(stored).findLast(isQuestion);
  if (!storedQuestion) return [];
  const behind = position < 0 ? [] : stored.slice(position + 1);
  const nextQuestion = behind.findIndex(({ role }) => role === 'user');
  return [...(nextQuestion < 0 ? behind : behind.slice(0, nextQuestion)), ...responsesOf(storedQuestion)].filter(
    isAnswerWithText,
  );
}

/**
 * Whether a read holds the finished turn. Its answer must come after its question: an earlier "Yes." is not
 * this turn's "Yes.", and neither is one of `earlierAnswerIds`, the versions that a regenerate adds to.
 */
export function shouldAdoptStorageAfterCompletion(
  stored: Stored,
  expected: readonly ChatMessage[],
  earlierAnswerIds: readonly string[] = [],
): boolean {
  const last = expected.at(-1);
  const question = expected.findLast((message) => message.role === 'user');
  if (question && last === question && findStoredEnd(stored?.messages ?? [], question, earlierAnswerIds)) return true;
  const isAnswerInPlace = findAnswersBehind(stored?.messages ?? [], question)
    .filter((answer) => !isGrowingAnswer(answer))
    .filter(({ nodeId }) => !nodeId || !earlierAnswerIds.includes(nodeId))
    .some((answer) => last?.role !== 'assistant' || messagesMatchForSaveVerification(answer, last));
  return (
    isAnswerInPlace &&
    (isStorageSaveVerified(stored, expected) || shouldAdoptStorageForEmptyFinalText(stored, expected))
  );
}

export function shouldSkipAutoResumeAfterCompletion(state: {
  conversationId: string;
  pendingOptimisticConversationId?: string | null;
  recentlyCompletedAtMs?: number;
  completionReconcileInFlight?: boolean;
  nowMs?: number;
}): boolean {
  const { recentlyCompletedAtMs: completedAtMs, nowMs = Date.now() } = state;
  if (state.completionReconcileInFlight || state.pendingOptimisticConversationId === state.conversationId) return true;
  return completedAtMs !== undefined && nowMs - completedAtMs < RECENTLY_COMPLETED_WINDOW_MS;
}
