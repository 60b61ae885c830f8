import { createSerialQueue } from '@/api/serialQueue';
import { fetchConversationInTime } from '@/api/storage/conversations';
import { entryOf, isNewestTurn, type Turn } from '@/chat/state/chatEntries';
import { markConversationStale, markIndexStale } from '@/chat/state/conversationCache';
import type { ChatMessage } from '@/core/messages/types';
import { adoptStoredConversation } from './followStorage';
import { pollConversationUntilSaveVerified } from './storageChecks';
import { leaveToNextRead, updateTurnEntry } from './turnLifetime';

const checks = createSerialQueue();

/** When each conversation's last check began. Outlives the entry: for a while the server still calls the turn live. */
export const completedAtMs = new Map<string, number>();

/**
 * Reads until storage holds the finished turn, then shows that version; tells whether it did. `expected` is the list
 * up to the turn's answer, or up to its question when no text arrived.
 */
export function reconcileCompletedTurn(turn: Turn, expected: readonly ChatMessage[]): Promise<boolean> {
  const { conversationId, sessionEnded: signal, regeneration } = turn;
  updateTurnEntry(turn, { isPending: true });
  completedAtMs.set(conversationId, Date.now());

  return checks.run(conversationId, async () => {
    const options = { signal, earlierAnswerIds: regeneration?.earlierAnswerIds };
    const stored = await pollConversationUntilSaveVerified(conversationId, expected, fetchConversationInTime, options);
    if (!isNewestTurn(turn)) {
      // This read lacks a newer turn's question. That turn's own check brings both, but a refused turn has none.
      if (!signal.aborted && !entryOf(conversationId)?.isPending) markConversationStale(conversationId);
      return false;
    }
    if (!stored) {
      leaveToNextRead(turn);
      return false;
    }
    adoptStoredConversation(conversationId, stored);
    markIndexStale();
    return true;
  });
}
