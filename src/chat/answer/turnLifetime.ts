import { sessionSignal } from '@/api/session/sessionSignal';
import { holdDialog } from '@/api/storage/conversationWrites';
import {
  dropEntryIfIdle,
  entryOf,
  isNewestTurn,
  syncRequests,
  updateEntry,
  type EntryChange,
  type Turn,
} from '@/chat/state/chatEntries';
import type { LocalAnswer } from '@/core/chat-turn/shownList';
import type { ChatMessage } from '@/core/messages/types';

type TurnStart = Omit<Turn, 'sessionEnded' | 'releaseDialog'>;

/** Of the earlier turns only answers with a text stay. A question that is asked again loses its own. */
function withNewAnswer(answers: readonly LocalAnswer[], start: TurnStart): LocalAnswer[] {
  const { question, regeneration, earlierAnswerIds } = start;
  const { target, placeholder: message } = regeneration ?? {};
  const isAskedAgain = (other: LocalAnswer) => !regeneration && other.question.nodeId === question.nodeId;
  return [
    ...answers.filter((other) => other.message && !isAskedAgain(other)),
    { question, target, message, earlierAnswerIds },
  ];
}

/** From here on `updateTurnEntry` ignores the conversation's earlier turns. Every turn must reach `closeTurn`. */
export function openTurn(start: TurnStart, change: EntryChange = {}): Turn {
  const { conversationId } = start;
  const turn = { ...start, sessionEnded: sessionSignal(), releaseDialog: holdDialog(conversationId) };
  const answers = withNewAnswer(entryOf(conversationId)?.answers ?? [], start);
  updateEntry(conversationId, { turn, answers, isPending: true, failure: undefined, ...change });
  syncRequests.emit(conversationId);
  return turn;
}

/** Does nothing once a newer turn has begun, or the session has ended. */
export function updateTurnEntry(turn: Turn, change: EntryChange): void {
  if (isNewestTurn(turn)) updateEntry(turn.conversationId, change);
}

/** Replaces the turn's answer on the screen. Without `message` the list shows what is stored in its place. */
export function showAnswer(turn: Turn, message?: ChatMessage): void {
  const { answers = [] } = entryOf(turn.conversationId) ?? {};
  const last = answers.at(-1);
  // Once this turn's answer has been taken away, the last one is an earlier turn's.
  if (!last || last.question !== turn.question || last.target !== turn.regeneration?.target) return;
  updateTurnEntry(turn, { answers: [...answers.slice(0, -1), ...(message ? [{ ...last, message }] : [])] });
}

/** Releases the turn's hold. Whatever the turn leaves unresolved is looked for from here on. */
export function closeTurn(turn: Turn): void {
  turn.releaseDialog();
  if (turn.sessionEnded.aborted) return;
  updateTurnEntry(turn, { isPending: false });
  dropEntryIfIdle(turn.conversationId);
  syncRequests.emit(turn.conversationId);
}
