import { fetchConversation } from '@/api/storage/conversations';
import { isNewestTurn, isOpen, type Turn } from '@/chat/state/chatEntries';
import { markIndexStale } from '@/chat/state/conversationCache';
import { viewRequests, withdrawSendError } from '@/chat/state/screenState';
import type { TurnEnd } from '@/chat/turn/turnTypes';
import { clearCancelReconcilePending, markCancelReconcilePending } from '@/core/chat-turn/cancelReconcileMark';
import { appendStoppedAnswer, patchAssistantWithPartial } from '@/core/chat-turn/interruptedAnswers';
import { findStoredEnd } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { wait } from '@/platform/wait';
import { adoptStoredConversation } from './applyStoredMessages';
import { awaitedEndOf } from './awaitedEnd';
import { reloadUntilInterrupted } from './storageChecks';
import { showAnswer, updateTurnEntry } from './turnLifetime';
import { giveUpTurn } from './unansweredTurn';

type Stop = Extract<TurnEnd, { kind: 'stopped' }>;

/** A cancel that gets no answer must not keep the user from sending for good. */
const CANCEL_PATIENCE_MS = 3000;

function stoppedAnswer({ regeneration, modelId }: Turn, text: string): ChatMessage | undefined {
  if (!regeneration) return appendStoppedAnswer([], text, modelId)[0];
  return patchAssistantWithPartial([regeneration.placeholder], 0, text)[0];
}

async function showStoredEnd(turn: Turn, { text, acceptance, cancelled }: Stop): Promise<void> {
  const { conversationId, question, earlierAnswerIds, sessionEnded: signal } = turn;
  const accepted = await acceptance;
  if (!accepted.taken) return giveUpTurn(turn, accepted);

  updateTurnEntry(turn, { awaited: awaitedEndOf(turn) });
  await Promise.race([cancelled, wait(CANCEL_PATIENCE_MS, signal)]);
  const stored = await reloadUntilInterrupted(fetchConversation, conversationId, { question, signal });
  if (!isNewestTurn(turn)) return;

  if (stored && findStoredEnd(stored.messages, question, earlierAnswerIds)) {
    adoptStoredConversation(conversationId, stored);
    markIndexStale();
    // If the answer was stopped before its first word, the row that says so appears only now.
    if (!text.trim() && isOpen(conversationId)) viewRequests.emit('followToEnd');
  } else if (!text.trim()) {
    // The stop stays unconfirmed. The next sync finds the turn stopped, finished or still running.
    showAnswer(turn);
  }
}

/**
 * The user stopped the answer. What they were reading stays until the stored one replaces it, and sends are
 * refused meanwhile.
 */
export async function reconcileCancelledTurn(turn: Turn, stop: Stop): Promise<void> {
  markCancelReconcilePending(turn.conversationId);
  showAnswer(turn, stoppedAnswer(turn, stop.text));
  try {
    await showStoredEnd(turn, stop);
  } finally {
    if (!turn.sessionEnded.aborted) {
      clearCancelReconcilePending(turn.conversationId);
      withdrawSendError('common.chat.errors.cancelReconcilePending');
    }
  }
}
