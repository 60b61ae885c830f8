import { forgetUnsentMessage } from '@/chat/drafts/unsentMessages';
import { isNewestTurn, type Turn } from '@/chat/state/chatEntries';
import type { TurnCallbacks, TurnEnd } from '@/chat/turn/turnTypes';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { isCancelReconcilePending } from '@/core/chat-turn/cancelReconcileMark';
import { translate } from '@/i18n/translate';
import { appendFinishedAnswer, placeRegeneratedAnswer } from './finishedAnswer';
import { reconcileCancelledTurn } from './reconcileCancelledTurn';
import { closeTurn, invalidateConversationQueries } from './turnLifetime';
import { giveUpTurn, letTurnRunUnwatched, lookForStoredAnswer, showFailure } from './unansweredTurn';

/** Each branch changes the list before its first wait, in the same redraw in which the streaming ends. */
async function settle(turn: Turn, end: TurnEnd): Promise<void> {
  const { regeneration } = turn;
  switch (end.kind) {
    case 'completed':
      chatStreaming.clearStreamed();
      if (end.error) showFailure(turn, end.error);
      return regeneration ? placeRegeneratedAnswer(turn, regeneration, end.text) : appendFinishedAnswer(turn, end.text);
    case 'empty':
      return regeneration
        ? giveUpTurn(turn, translate('common.chat.turn.regenerateFailed'))
        : lookForStoredAnswer(turn);
    case 'failed':
      return regeneration || !end.taken ? giveUpTurn(turn, end.error) : lookForStoredAnswer(turn, end.error);
    case 'stopped':
      return reconcileCancelledTurn(turn, end);
    case 'replaced':
      return letTurnRunUnwatched(turn, end.acceptance);
  }
}

/** What becomes of a turn once the controller has it. */
export function makeStreamCallbacks(turn: Turn): TurnCallbacks {
  return {
    onAccepted: () => forgetUnsentMessage(turn),
    onEnded: (end) => void settle(turn, end).finally(() => closeTurn(turn)),
    onCancelled() {
      // So slow that the reconcile has given up: only now is the stopped answer stored.
      if (isNewestTurn(turn) && !isCancelReconcilePending(turn.conversationId)) invalidateConversationQueries(turn);
    },
  };
}
