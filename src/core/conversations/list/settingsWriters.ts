import type { ChatFolder, PinnedItem } from '@/core/conversations/types';
import type { SettingsDocument } from '@/core/settings/types';
import { normalizeDialogFolders, serializeDialogFoldersForStorage } from './folders';
import { buildPinnedItemsAfterToggle, serializePinnedItemsForStorage } from './storedPins';

// Unlike `buildSettingsPostBody`, these writers keep keys that this client doesn't know and fill no defaults.

type StoredSettings = SettingsDocument | null | undefined;

const BACKEND_ONLY_KEYS = ['owner_id', 'timestamp', 'id', 'theme'];

export function stripBackendOnlySettingsFields(settings: StoredSettings): SettingsDocument {
  return Object.fromEntries(Object.entries(settings ?? {}).filter(([key]) => !BACKEND_ONLY_KEYS.includes(key)));
}

export function buildSettingsWithDialogFolders(
  settings: StoredSettings,
  folders: readonly ChatFolder[],
): SettingsDocument {
  return {
    ...stripBackendOnlySettingsFields(settings),
    dialogFolders: serializeDialogFoldersForStorage(folders),
    agentFolders: normalizeDialogFolders(settings?.agentFolders),
  };
}

export function buildSettingsWithPinnedItems(settings: StoredSettings, pins: readonly PinnedItem[]): SettingsDocument {
  return {
    ...buildSettingsWithDialogFolders(settings, normalizeDialogFolders(settings?.dialogFolders)),
    pinnedItems: serializePinnedItemsForStorage(pins),
    last_modified_timestamp: new Date().toISOString(),
  };
}

export function togglePinForConversation(
  settings: StoredSettings,
  conversationId: string,
  pinned: boolean,
): SettingsDocument {
  const pins = buildPinnedItemsAfterToggle(settings?.pinnedItems, conversationId, pinned);
  return buildSettingsWithPinnedItems(settings, pins);
}

export function buildSettingsWithPrimarySession(settings: StoredSettings, conversationId: string): SettingsDocument {
  const now = new Date().toISOString();
  return {
    ...buildSettingsWithPinnedItems(settings, settings?.pinnedItems ?? []),
    selectedConversation: conversationId,
    session: { primaryConversationId: conversationId, updatedAt: now },
    last_modified_timestamp: now,
  };
}
