import { noteTaken } from '@/chat/outbox/outbox';
import { isNewestTurn, syncRequests, type Turn } from '@/chat/state/chatEntries';
import type { TurnCallbacks, TurnEnd } from '@/chat/turn/turnTypes';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { isCancelReconcilePending } from '@/core/chat-turn/cancelReconcileMark';
import { translate } from '@/i18n/translate';
import { appendFinishedAnswer, placeRegeneratedAnswer } from './finishedAnswer';
import { reconcileCancelledTurn } from './reconcileCancelledTurn';
import { closeTurn } from './turnLifetime';
import { giveUpTurn, letTurnRunUnwatched, lookForStoredAnswer, showFailure } from './unansweredTurn';

/**
 * Each case changes the list before its first `await`, and so in the render in which the streaming ends: otherwise the
 * answer would vanish for a moment.
 */
async function settle(turn: Turn, end: TurnEnd): Promise<void> {
  const { regeneration } = turn;
  const isOwnRegenerate = regeneration && !turn.isResumed;
  switch (end.kind) {
    case 'completed':
      chatStreaming.clearStreamed();
      turn.isAnswered = !end.error && !end.isForgotten;
      if (end.error) {
        showFailure(turn, end.error);
      }
      return regeneration ? placeRegeneratedAnswer(turn, regeneration, end) : appendFinishedAnswer(turn, end);
    case 'empty':
      return lookForStoredAnswer(turn, isOwnRegenerate ? translate('common.chat.turn.regenerateFailed') : undefined);
    case 'failed':
      return end.taken ? lookForStoredAnswer(turn, end.error) : giveUpTurn(turn, end);
    case 'stopped':
      return reconcileCancelledTurn(turn, end);
    case 'replaced':
      return letTurnRunUnwatched(turn, end);
  }
}

/** Returns the callbacks through which the controller reports on a turn. */
export function makeStreamCallbacks(turn: Turn): TurnCallbacks {
  return {
    onAccepted: () => turn.send && noteTaken(turn.send),
    onEnded: (end) => void settle(turn, end).finally(() => closeTurn(turn)),
    onCancelled() {
      // The server confirmed the stop only after the reconcile was over, and has stored the stopped answer only now.
      if (isNewestTurn(turn) && !isCancelReconcilePending(turn.conversationId)) syncRequests.emit(turn.conversationId);
    },
  };
}
