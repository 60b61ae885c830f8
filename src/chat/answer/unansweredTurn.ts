/** The ends that bring no answer. */
import { rescueEmptyShell } from '@/chat/drafts/unsentMessages';
import { entryOf, isNewestTurn, isOpen, shownMessagesOf, type Turn } from '@/chat/state/chatEntries';
import type { Acceptance } from '@/chat/turn/turnTypes';
import { resolveRegenerateStreamTargetIndex } from '@/core/dialog/branching/regenerateOperation';
import type { ChatMessage } from '@/core/messages/types';
import { completedAtMs, reconcileCompletedTurn } from './reconcileCompletedTurn';
import { leaveToNextRead, updateTurnEntry } from './turnLifetime';

/** A chat that is opened later shows what is stored, not an old error. */
export function showFailure(turn: Turn, error: string): void {
  if (isOpen(turn.conversationId)) updateTurnEntry(turn, { failure: { error, retry: turn.send } });
}

/** The list with a regenerate's old answer back in its place. */
export function listWithoutTurn({ conversationId, regeneration }: Turn): ChatMessage[] {
  const shown = shownMessagesOf(conversationId);
  if (!regeneration) return shown;
  const position = resolveRegenerateStreamTargetIndex(shown, regeneration.target);
  return shown.map((message, index) => (index === position ? regeneration.oldAnswer : message));
}

/** The server didn't take the request, or a regenerate brought no text. A sent question stays, with its retry. */
export function giveUpTurn(turn: Turn, error: string): void {
  if (!isNewestTurn(turn)) return;
  const { conversationId, send } = turn;
  // The retry of a failed answer sends a question that the server has already.
  const isUnsent = send && entryOf(conversationId)?.unsent?.args === send;
  if (!isUnsent) showFailure(turn, error);
  leaveToNextRead(turn, { messages: listWithoutTurn(turn), ...(isUnsent && { unsent: { args: send, error } }) });
  if (!isOpen(conversationId)) rescueEmptyShell(conversationId);
}

/** The server had the question and no text arrived. The answer may be stored all the same. */
export async function lookForStoredAnswer(turn: Turn, error?: string): Promise<void> {
  if (error) showFailure(turn, error);
  const isFound = await reconcileCompletedTurn(turn, shownMessagesOf(turn.conversationId));
  if (isFound) updateTurnEntry(turn, { failure: undefined });
}

/** A turn elsewhere took the controller. The server goes on; opening this conversation resumes it. */
export async function letTurnRunUnwatched(turn: Turn, acceptance: Promise<Acceptance>): Promise<void> {
  // Until the server has the question, a read would take it off the screen.
  const accepted = await acceptance;
  if (!accepted.taken) return giveUpTurn(turn, accepted.error);
  if (isNewestTurn(turn)) completedAtMs.delete(turn.conversationId);
  // An entry that kept the turn would count as checked, and an answer that is stored late would never be fetched.
  leaveToNextRead(turn, { messages: listWithoutTurn(turn), turn: undefined });
}
