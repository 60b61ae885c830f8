import { createSerialQueue } from '@/api/serialQueue';
import { lastParked } from './draftWrites';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import { COMPOSER_DRAFT_NEW_CHAT_KEY } from '@/state/composerDrafts';

const KEY = deviceKeys.parkedNewChatDraft;

// Nobody waits for the id to be forgotten, yet the next read must not find it.
const queue = createSerialQueue();

/** The draft conversation that the new chat parks into, if it has one. Never fails. */
export function loadParkedNewChatDraftId(): Promise<string | null> {
  return queue.run(KEY, async () => (await readPreference(KEY)) || null);
}

/** Null forgets it. Never fails. */
export function saveParkedNewChatDraftId(id: string | null): Promise<void> {
  if (!id) lastParked.delete(COMPOSER_DRAFT_NEW_CHAT_KEY);
  return queue.run(KEY, () => writePreference(KEY, id || null));
}
