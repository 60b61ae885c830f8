import { sessionSignal } from '@/api/session/sessionSignal';
import { holdDialog } from '@/api/storage/conversationWrites';
import {
  dropEntryIfIdle,
  isNewestTurn,
  lookRequests,
  updateEntry,
  type ChatEntry,
  type Turn,
} from '@/chat/state/chatEntries';

/** From here on the earlier turns of the conversation change nothing any more. Every turn must reach `closeTurn`. */
export function openTurn(start: Omit<Turn, 'sessionEnded' | 'releaseDialog'>, change: Partial<ChatEntry>): Turn {
  const { conversationId, regeneration } = start;
  const turn = { ...start, sessionEnded: sessionSignal(), releaseDialog: holdDialog(conversationId) };
  updateEntry(conversationId, { turn, failure: undefined, regenerateTarget: regeneration?.target, ...change });
  lookRequests.emit(conversationId);
  return turn;
}

/** Does nothing once a newer turn has begun, or the session has ended. */
export function updateTurnEntry(turn: Turn, change: Partial<ChatEntry>): void {
  if (isNewestTurn(turn)) updateEntry(turn.conversationId, change);
}

/** Releases the turn's hold. Whatever the turn leaves unresolved is looked for from here on. */
export function closeTurn(turn: Turn): void {
  turn.releaseDialog();
  if (turn.sessionEnded.aborted) return;
  updateTurnEntry(turn, { isPending: false, regenerateTarget: undefined });
  dropEntryIfIdle(turn.conversationId);
  lookRequests.emit(turn.conversationId);
}
