import type { Turn } from '@/chat/state/chatEntries';
import { findStoredEnd } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { maybeExecuteInlineMediaTools } from './maybeExecuteInlineMediaTools';

/** Storage holds the turn's answer, and perhaps a newer turn behind it. A regenerated answer starts no run. */
export function startMediaCalls(turn: Turn, stored: readonly ChatMessage[]): void {
  const { conversationId, question, earlierAnswerIds, regeneration, sessionEnded } = turn;
  if (regeneration || sessionEnded.aborted) return;
  const answer = question ? findStoredEnd(stored, question, earlierAnswerIds) : stored.at(-1);
  if (!answer) return;
  const position = stored.indexOf(answer);
  const messages = position < 0 ? [answer] : stored.slice(0, position + 1);
  // Not awaited: the save waits for the end of the very check that calls this.
  void maybeExecuteInlineMediaTools(conversationId, { messages });
}
