import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { deviceKeys } from './deviceKeys';
import { readPreference, writePreference } from './devicePreferences';

/** A browser's tab comes back to its own chat, whatever the others have opened since. */
export async function loadLastConversationId(): Promise<string | null> {
  return (browserTabs.recallChat() ?? (await readPreference(deviceKeys.lastConversationId))) || null;
}

export function saveLastConversationId(id: string | null): Promise<void> {
  browserTabs.rememberChat(id ?? '');
  return writePreference(deviceKeys.lastConversationId, id || null);
}

/** @public */
export function loadLastConversationDraft(): Promise<string | null> {
  return readPreference(deviceKeys.lastConversationDraft);
}
