import { sessionSignal } from '@/api/session/sessionSignal';
import { holdDialog } from '@/api/storage/conversationWrites';
import {
  dropEntryIfIdle,
  entryOf,
  isNewestTurn,
  lookRequests,
  updateEntry,
  type EntryChange,
  type Turn,
} from '@/chat/state/chatEntries';
import type { LocalMessage } from '@/core/chat-turn/shownList';
import type { ChatMessage } from '@/core/messages/types';

type TurnStart = Omit<Turn, 'sessionEnded' | 'releaseDialog'>;

/** The turn's answer comes last. A repeated question stays where it is, without its earlier answer. */
function withTurn(local: readonly LocalMessage[], { send, question, regeneration }: TurnStart): LocalMessage[] {
  const isOfTurn = (other: LocalMessage) =>
    !regeneration && (other.kind === 'question' ? other.send.userMessage : other.question)?.nodeId === question?.nodeId;
  const { target, placeholder: message } = regeneration ?? {};
  return [
    ...local.filter((other) => !isOfTurn(other)),
    ...(send ? [{ kind: 'question', send } as const] : []),
    { kind: 'answer', question, target, message },
  ];
}

/** From here on the earlier turns of the conversation change nothing any more. Every turn must reach `closeTurn`. */
export function openTurn(start: TurnStart, change: EntryChange = {}): Turn {
  const { conversationId } = start;
  const turn = { ...start, sessionEnded: sessionSignal(), releaseDialog: holdDialog(conversationId) };
  const local = withTurn(entryOf(conversationId)?.local ?? [], start);
  updateEntry(conversationId, { turn, local, isPending: true, failure: undefined, ...change });
  lookRequests.emit(conversationId);
  return turn;
}

/** Does nothing once a newer turn has begun, or the session has ended. */
export function updateTurnEntry(turn: Turn, change: EntryChange): void {
  if (isNewestTurn(turn)) updateEntry(turn.conversationId, change);
}

/** Replaces the turn's answer on the screen. Without `message` the list shows what is stored in its place. */
export function showAnswer(turn: Turn, message?: ChatMessage): void {
  const { local = [] } = entryOf(turn.conversationId) ?? {};
  const last = local.at(-1);
  if (last?.kind !== 'answer') return;
  updateTurnEntry(turn, { local: [...local.slice(0, -1), ...(message ? [{ ...last, message }] : [])] });
}

/** Releases the turn's hold. Whatever the turn leaves unresolved is looked for from here on. */
export function closeTurn(turn: Turn): void {
  turn.releaseDialog();
  if (turn.sessionEnded.aborted) return;
  updateTurnEntry(turn, { isPending: false });
  dropEntryIfIdle(turn.conversationId);
  lookRequests.emit(turn.conversationId);
}
