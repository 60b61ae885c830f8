import { tabs } from '@/platform/tabs/tabs';
import { deviceKeys } from './deviceKeys';
import { readPreference, writePreference } from './devicePreferences';

/** A browser's tab comes back to its own chat, whatever the others have opened since. */
export async function loadLastConversationId(): Promise<string | null> {
  return (tabs.recallChat() ?? (await readPreference(deviceKeys.lastConversationId))) || null;
}

export function saveLastConversationId(id: string | null): Promise<void> {
  tabs.rememberChat(id ?? '');
  return writePreference(deviceKeys.lastConversationId, id || null);
}

/** @public */
export function loadLastConversationDraft(): Promise<string | null> {
  return readPreference(deviceKeys.lastConversationDraft);
}
