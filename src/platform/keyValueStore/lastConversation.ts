import { deviceKeys } from './deviceKeys';
import { readPreference, writePreference } from './devicePreferences';

export async function loadLastConversationId(): Promise<string | null> {
  return (await readPreference(deviceKeys.lastConversationId)) || null;
}

export function saveLastConversationId(id: string | null): Promise<void> {
  return writePreference(deviceKeys.lastConversationId, id || null);
}

/** @public */
export function loadLastConversationDraft(): Promise<string | null> {
  return readPreference(deviceKeys.lastConversationDraft);
}
