import { createSerialQueue } from '@/api/serialQueue';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';

const KEY = deviceKeys.parkedNewChatDraft;

// No caller awaits the removal of the id, yet the next read must not find it.
const queue = createSerialQueue();

/** The draft conversation that the new chat parks into, if it has one. Never fails. */
export function loadParkedNewChatDraftId(): Promise<string | null> {
  return queue.run(KEY, async () => (await readPreference(KEY)) || null);
}

/** Null removes the remembered id. Never fails. */
export function saveParkedNewChatDraftId(id: string | null): Promise<void> {
  return queue.run(KEY, () => writePreference(KEY, id || null));
}
