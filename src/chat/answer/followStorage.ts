import { entryOf, updateEntry, type ChatEntry } from '@/chat/state/chatEntries';
import { cacheConversation } from '@/chat/state/conversationCache';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { mergeReadIntoRunningTurn, wasTakenAfterAll, withUnsentQuestion } from '@/core/chat-turn/shownList';
import type { Conversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';

/** The stored messages, and behind them the one that the server didn't take. */
function listFromStorage(stored: ChatMessage[], unsent: ChatEntry['unsent']): Partial<ChatEntry> {
  if (unsent && !wasTakenAfterAll(stored, unsent.args)) return { messages: withUnsentQuestion(stored, unsent.args) };
  const list = { messages: stored, unsent: undefined, ...(stored.length > 0 && { isEmptyShell: false }) };
  const lacksAnswer = stored.at(-1)?.role === 'user';
  return unsent?.error && lacksAnswer ? { ...list, failure: { error: unsent.error, retry: unsent.args } } : list;
}

/** A read of the conversation has arrived in the cache. */
export function showRead(conversationId: string, stored: ChatMessage[]): void {
  const entry = entryOf(conversationId);
  if (!entry) return;
  if (chatStreaming.isStreamingActiveConversation(conversationId)) {
    updateEntry(conversationId, { messages: mergeReadIntoRunningTurn(stored, entry.messages, entry.regenerateTarget) });
  } else if (!entry.isPending && stored.length > 0) {
    updateEntry(conversationId, listFromStorage(stored, entry.unsent));
  }
}

/** Storage is known to be up to date: its version becomes the cached and the shown one. */
export function adoptStoredConversation(conversationId: string, stored: Conversation): void {
  // The cache hands back the very messages it held where they didn't change, which spares their rows a redraw.
  const { messages } = cacheConversation(conversationId, stored);
  const list = listFromStorage(messages, entryOf(conversationId)?.unsent);
  updateEntry(conversationId, { ...list, isPending: false, regenerateTarget: undefined });
}
