import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { syncRequests } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { noteRestored, noteStored } from './outbox';
import { loadUnsentRecords } from './unsentRecords';

const session = perSession(() => ({ isRestored: false }));

/** Takes up the records that an earlier run of the app, or a closed tab, has left. Runs once a session. */
export async function restoreOutbox(): Promise<void> {
  if (session().isRestored) return;
  session().isRestored = true;
  const sessionEnded = sessionSignal();
  const records = await loadUnsentRecords();
  if (sessionEnded.aborted) return;

  // Newest first, since a chat's newest message is the one that ends its list.
  for (const record of records.reverse()) {
    const { conversationId } = record.args;
    noteRestored(record);
    const stored = cachedConversation(conversationId)?.messages;
    if (stored) noteStored(conversationId, stored);
    syncRequests.emit(conversationId);
  }
}
