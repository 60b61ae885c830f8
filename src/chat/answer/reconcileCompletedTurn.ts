import { createSerialQueue } from '@/api/serialQueue';
import { perSession } from '@/api/session/sessionSignal';
import { fetchConversation } from '@/api/storage/conversations';
import { isAskedHere, makeOwnMediaCalls } from '@/chat/media/askedQuestions';
import { awaitMediaResults } from '@/chat/media/awaitMediaResults';
import { isNewestTurn, type Turn } from '@/chat/state/chatEntries';
import { markIndexStale } from '@/chat/state/conversationCache';
import { isInterruptedAnswer } from '@/core/chat-turn/interruptedAnswers';
import { findStoredEnd } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { translate } from '@/i18n/translate';
import { adoptStoredConversation } from './applyStoredMessages';
import { awaitedEndOf } from './awaitedEnd';
import { pollConversationUntilSaveVerified } from './storageChecks';
import { updateTurnEntry } from './turnLifetime';

const checks = perSession(createSerialQueue);

/**
 * When each conversation's last answer completed. It outlives the entry: the server may call the turn live for a
 * while. It is a date, because `performance.now()` may stand still while the device sleeps.
 */
export const completedAtMs = perSession(() => new Map<string, number>());

/** Resolves when the conversation's running completion check, if any, is over. */
export function completionCheckOf(conversationId: string): Promise<void> {
  return checks().settled(conversationId);
}

/**
 * The completion check: reads until storage holds the finished turn, shows that version, and returns whether it did.
 * `expected` is the list up to the turn's answer, or up to its question when any stored end will do.
 * An end that isn't found stays in the entry as awaited.
 */
export function reconcileCompletedTurn(turn: Turn, expected: readonly ChatMessage[]): Promise<boolean> {
  const { conversationId, sessionEnded: signal, earlierAnswerIds } = turn;
  const hasAnswer = expected.at(-1)?.role === 'assistant';
  const errorIfMissing = hasAnswer
    ? translate('common.chat.turn.answerNotStored')
    : translate(turn.isAnswered === false ? 'common.chat.turn.answerFailed' : 'common.chat.turn.noAnswer');
  updateTurnEntry(turn, { awaited: awaitedEndOf(turn, errorIfMissing) });
  if (hasAnswer) completedAtMs().set(conversationId, Date.now());

  return checks().run(conversationId, async () => {
    const options = { signal, earlierAnswerIds };
    const stored = await pollConversationUntilSaveVerified(conversationId, expected, fetchConversation, options);
    if (!stored) return false;
    // If a newer turn has begun, this read lacks its question. The newer turn's own check shows both turns.
    const isAdopted = isNewestTurn(turn);
    if (isAdopted) {
      const wasAskedElsewhere = turn.isResumed && !isAskedHere(turn.question);
      adoptStoredConversation(conversationId, stored);
      markIndexStale();
      // Nobody stopped the answer here, so another device's or tab's message did. The answer to that may be growing.
      const end = findStoredEnd(stored.messages, turn.question, earlierAnswerIds);
      if (isInterruptedAnswer(end)) updateTurnEntry(turn, { needsSync: true });
      if (wasAskedElsewhere) void awaitMediaResults(conversationId);
    } else if (!signal.aborted) {
      makeOwnMediaCalls(conversationId, stored.messages);
    }
    return isAdopted;
  });
}
