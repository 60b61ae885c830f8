import { createChatFolder, normalizeDialogFolders, renameChatFolder } from '@/core/conversations/list/folders';
import {
  buildSettingsWithDialogFolders,
  buildSettingsWithPrimarySession,
  togglePinForConversation,
} from '@/core/conversations/list/settingsWriters';
import type { ChatFolder } from '@/core/conversations/types';
import type { SettingsDocument } from '@/core/settings/types';
import { logWarning } from '@/platform/log';
import { updateSettings } from './updateSettings';

export async function saveConversationPin(conversationId: string, pinned: boolean): Promise<void> {
  await updateSettings((current) => togglePinForConversation(current, conversationId, pinned));
}

/** `change` gets the stored folders of every type, so that none is lost by the save. */
export async function updateDialogFolders(change: (folders: ChatFolder[]) => ChatFolder[]): Promise<void> {
  await updateSettings((current) =>
    buildSettingsWithDialogFolders(current, change(normalizeDialogFolders(current.dialogFolders))),
  );
}

/** The answer to an earlier save with the same id may have got lost. The folder then exists and gets this name. */
export async function saveNewChatFolder(name: string, id: string): Promise<ChatFolder> {
  const folder = createChatFolder(name, id);
  await updateDialogFolders((folders) =>
    folders.some((stored) => stored.id === id) ? renameChatFolder(folders, id, name) : [...folders, folder],
  );
  return folder;
}

/** Records the open conversation as the one to restore. Background work: a failure returns null. */
export async function savePrimarySession(conversationId: string): Promise<SettingsDocument | null | undefined> {
  try {
    return await updateSettings((current) => ({
      ...buildSettingsWithPrimarySession(current, conversationId),
      // The builder drops pins that have no order.
      pinnedItems: current.pinnedItems ?? [],
    }));
  } catch (error) {
    logWarning('savePrimarySession', 'failed', error);
    return null;
  }
}
