/*
 * How a chat learns what the server knows. It syncs once whenever it is opened or read, for an answer that is still
 * being written. While anything is unresolved (a turn whose end storage hasn't shown, an unconfirmed stop, a failed
 * read, a request that may or may not have arrived) it syncs again, with growing pauses, and at once when the portal or
 * the app comes back. A chat that isn't open does so for its unsent messages and for an answer that nobody follows.
 *
 * Failed syncs repeat without limit while the app is in front. After a minute of good syncs this ends, and the chat
 * shows what is stored. A 404 of the conversation, a newer turn and the end of the session also end it.
 */
import { createBackoff } from '@/api/createBackoff';
import { applyStoredMessages } from '@/chat/answer/applyStoredMessages';
import { noteNeverArrived } from '@/chat/outbox/outbox';
import { rescueUnlistedChat } from '@/chat/outbox/rescueUnlistedChat';
import {
  dropEntryIfIdle,
  entryOf,
  isOpen,
  lastUnsentOf,
  syncRequests,
  updateEntry,
  useChatEntries,
} from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { isHidden } from '@/core/chat-turn/outboxMessage';
import { untilForeground } from '@/platform/appState/foreground';
import { hasJustCompleted, isTurnOrSwitchRunning, syncOnce } from './syncOnce';

const PATIENCE_MS = 60_000;

const runningSyncs = new Map<string, AbortController>();

function hasUnresolved(conversationId: string): boolean {
  const entry = entryOf(conversationId);
  if (!entry || entry.outbox.some(isHidden)) return entry !== undefined;
  if (isTurnOrSwitchRunning(conversationId)) return false;
  const { awaited, needsSync } = entry;
  const unsent = lastUnsentOf(entry);
  if (unsent?.state === 'unconfirmed') return true;
  return Boolean(awaited || (needsSync && (unsent || isOpen(conversationId))));
}

/** The server may be answering in the open chat: another device's question, or one from before a reload. */
function mayBeAnswering(conversationId: string): boolean {
  if (!isOpen(conversationId) || !cachedConversation(conversationId) || entryOf(conversationId)?.isUnlisted)
    return false;
  return !isTurnOrSwitchRunning(conversationId) && !hasJustCompleted(conversationId);
}

function giveUp(conversationId: string): void {
  noteNeverArrived(conversationId);
  const { awaited } = entryOf(conversationId) ?? {};
  const stored = cachedConversation(conversationId);
  if (!awaited || !stored || !isOpen(conversationId) || isTurnOrSwitchRunning(conversationId)) return;
  updateEntry(conversationId, { awaited: undefined });
  applyStoredMessages(conversationId, stored.messages);
}

async function syncUntilResolved(conversationId: string, signal: AbortSignal): Promise<void> {
  const pause = createBackoff(signal);
  let goodSinceMs: number | undefined;
  const goesOn = () =>
    !signal.aborted && (hasUnresolved(conversationId) || (goodSinceMs === undefined && mayBeAnswering(conversationId)));

  await untilForeground(signal);
  while (goesOn()) {
    const wasJustRead = !hasUnresolved(conversationId);
    const { isGood, readError, statusError } = await syncOnce(conversationId, signal, { wasJustRead });
    if (signal.aborted) return;
    goodSinceMs = isGood ? (goodSinceMs ?? performance.now()) : undefined;

    // Opening the chat reads its status anyway.
    if (isGood && !isOpen(conversationId) && entryOf(conversationId)) updateEntry(conversationId, { needsSync: false });
    void rescueUnlistedChat(conversationId, { wasRead: isGood });
    dropEntryIfIdle(conversationId);
    if (goodSinceMs !== undefined && performance.now() - goodSinceMs >= PATIENCE_MS) return giveUp(conversationId);
    if (goesOn()) await pause({ hasFailed: Boolean(readError ?? statusError) });
  }
}

function restartSync(conversationId: string): void {
  runningSyncs.get(conversationId)?.abort();
  const controller = new AbortController();
  runningSyncs.set(conversationId, controller);
  void syncUntilResolved(conversationId, controller.signal).finally(() => {
    if (runningSyncs.get(conversationId) === controller) runningSyncs.delete(conversationId);
  });
}

export function stopSyncing(): void {
  for (const controller of runningSyncs.values()) controller.abort();
}

/** Serves `syncRequests` until the returned function is called. */
export function watchUnresolved(): () => void {
  const unsubscribe = syncRequests.add(restartSync);
  Object.keys(useChatEntries.getState()).forEach(restartSync);
  return () => {
    unsubscribe();
    stopSyncing();
  };
}
