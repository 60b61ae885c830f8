import { dropEntryIfIdle, entryOf, updateEntry } from '@/chat/state/chatEntries';

/** While a chat's count isn't 0, its entry stays, and its last answer says that media are on their way. */
export function countMediaWork(conversationId: string, change: 1 | -1): void {
  updateEntry(conversationId, { mediaWorkCount: (entryOf(conversationId)?.mediaWorkCount ?? 0) + change });
  if (change < 0) dropEntryIfIdle(conversationId);
}
