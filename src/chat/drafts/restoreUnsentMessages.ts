import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { entryOf, lookRequests, unsentMessagesOf, updateEntry, type Unsent } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { returnToComposer } from './returnedMessages';
import { forgetTakenMessages } from './unsentMessages';
import { loadUnsentRecords, type UnsentRecord } from './unsentRecords';

const session = perSession(() => ({ isRestored: false }));

/** The request of a record may still arrive, so the message goes to its chat and never straight to the composer. */
function restore({ args, state, error, isSetAside, isUnlisted }: UnsentRecord): void {
  const { conversationId, userMessage } = args;
  const isKnown = unsentMessagesOf(conversationId).some((held) => held.args.userMessage.nodeId === userMessage.nodeId);
  if (isKnown) return;

  const sinceMs = Date.now();
  const unsent: Unsent =
    state === 'refused' ? { args, state, error, sinceMs } : { args, state: 'unconfirmed', sinceMs };
  const entry = entryOf(conversationId);
  const endsList = !isSetAside && !entry?.unsent && !entry?.turn;
  updateEntry(conversationId, {
    ...(endsList ? { unsent } : { setAside: [unsent, ...(entry?.setAside ?? [])] }),
    isUnlisted,
    needsLook: true,
  });

  const stored = cachedConversation(conversationId)?.messages;
  if (stored) forgetTakenMessages(conversationId, stored);
  if (stored && entryOf(conversationId)?.unsent === unsent) {
    updateEntry(conversationId, { stored, local: [{ kind: 'question', send: args }] });
  }
  lookRequests.emit(conversationId);
}

/** Takes up the records that an earlier run of the app, or another tab, has left. Runs once a session. */
export async function restoreUnsentMessages(): Promise<void> {
  if (session().isRestored) return;
  session().isRestored = true;
  const sessionEnded = sessionSignal();
  const records = await loadUnsentRecords();
  if (sessionEnded.aborted) return;

  // Newest first, since a chat's newest message is the one that ends its list.
  for (const record of records.reverse()) {
    if (record.returnTo === undefined) restore(record);
    else returnToComposer([record], record.returnTo);
  }
}
