import { holdDialog } from '@/api/storage/conversationWrites';
import { dropEntryIfIdle, isNewestTurn, updateEntry, type ChatEntry, type Turn } from '@/chat/state/chatEntries';
import { sessionSignal } from '@/api/session/sessionSignal';
import { markConversationStale, markIndexStale } from '@/chat/state/conversationCache';
import { wait } from '@/platform/wait';

const SECOND_LOOK_MS = 900;

/** From here on the earlier turns of the conversation change nothing any more. Every turn must reach `closeTurn`. */
export function openTurn(start: Omit<Turn, 'sessionEnded' | 'releaseDialog'>, change: Partial<ChatEntry>): Turn {
  const { conversationId, regeneration } = start;
  const turn = { ...start, sessionEnded: sessionSignal(), releaseDialog: holdDialog(conversationId) };
  updateEntry(conversationId, { turn, failure: undefined, regenerateTarget: regeneration?.target, ...change });
  return turn;
}

/** Does nothing once a newer turn has begun, or the session has ended. */
export function updateTurnEntry(turn: Turn, change: Partial<ChatEntry>): void {
  if (isNewestTurn(turn)) updateEntry(turn.conversationId, change);
}

export function closeTurn(turn: Turn): void {
  turn.releaseDialog();
  dropEntryIfIdle(turn.conversationId);
}

export function invalidateConversationQueries({ conversationId, sessionEnded }: Turn): void {
  if (sessionEnded.aborted) return;
  markConversationStale(conversationId);
  markIndexStale();
  void wait(SECOND_LOOK_MS, sessionEnded).then(() => {
    if (!sessionEnded.aborted) markConversationStale(conversationId);
  });
}

/** The turn is over without a stored version at hand. The list stays until a fresh read replaces it. */
export function leaveToNextRead(turn: Turn, change: Partial<ChatEntry> = {}): void {
  if (!isNewestTurn(turn)) return;
  updateEntry(turn.conversationId, { isPending: false, regenerateTarget: undefined, ...change });
  invalidateConversationQueries(turn);
}
