/** Only `composerDrafts.ts` calls these: the id is part of the new chat's draft, in a browser of the first tab's. */
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';

/** The draft conversation that the new chat parks into, if it has one. Never fails. */
export async function loadParkedNewChatDraftId(): Promise<string | null> {
  return (await readPreference(deviceKeys.parkedNewChatDraft)) || null;
}

/** Without an id, none is remembered any more. Never fails. */
export function saveParkedNewChatDraftId(id?: string): Promise<void> {
  return writePreference(deviceKeys.parkedNewChatDraft, id || null);
}
