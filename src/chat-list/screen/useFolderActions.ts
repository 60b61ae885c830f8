import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { isNotFound } from '@/api/client/ApiError';
import { saveNewChatFolder, updateDialogFolders } from '@/api/settings/chatListSettings';
import { patchConversation } from '@/api/storage/conversations';
import { refreshChatLists } from '@/chat-list/menu/conversationActions';
import type { ListChange } from '@/chat-list/useConversationSheetActions';
import { buildMoveConversationPatch, getConversationIdsInFolder } from '@/core/conversations/list/folderMembers';
import { deleteChatFolder, renameChatFolder } from '@/core/conversations/list/folders';
import type { ChatFolder, Conversation } from '@/core/conversations/types';
import { showConversationInFolder } from '@/folders/moveConversationToFolder';
import { translate } from '@/i18n/translate';
import { useAction } from '@/ui/useAction';

/** `newId` is the id of the folder that this opening of the sheet creates, however often its save is tried. */
export type FolderSheet = { type: 'create-folder'; newId: string } | { type: 'rename-folder'; folder: ChatFolder };

async function unfileChat(id: string): Promise<void> {
  await patchConversation(id, buildMoveConversationPatch(null)).catch((error: unknown) => {
    // Another device may have deleted it, and the list still shows it.
    if (!isNotFound(error)) throw error;
  });
  showConversationInFolder(id, null);
}

/** Creates, renames and deletes folders. Each changes its one folder in the stored list, never saves the cached one. */
export function useFolderActions(visibleConversations: readonly Conversation[]) {
  const cache = useQueryClient();
  const [sheet, setSheet] = useState<FolderSheet | null>(null);
  // These overlap, since another folder can be deleted while the first one's chats are still moving out.
  const acting = useAction(({ save }: ListChange) => save(), 'common.chatList.errors.generic', {
    overlaps: true,
    whatFailed: ({ whatFailed }) => whatFailed,
  });

  const handleSaveFolder = (typedName: string) => {
    const name = typedName.trim();
    if (!name || !sheet) return;
    const save = async () => {
      if (sheet.type === 'create-folder') await saveNewChatFolder(name, sheet.newId);
      else await updateDialogFolders((folders) => renameChatFolder(folders, sheet.folder.id, name));
      await refreshChatLists(cache);
      // Another sheet may have been opened meanwhile.
      setSheet((current) => (current === sheet ? null : current));
    };
    acting.run({ save, whatFailed: 'common.frame.missed.folder', sheet });
  };

  const handleDeleteFolder = (folderId: string) => {
    const save = async () => {
      const results = await Promise.allSettled(
        getConversationIdsInFolder(visibleConversations, folderId).map(unfileChat),
      );
      if (results.some(({ status }) => status === 'rejected'))
        throw new Error(translate('common.chatList.errors.generic'));
      await updateDialogFolders((folders) => deleteChatFolder(folders, folderId));
      await refreshChatLists(cache);
    };
    acting.run({ save, whatFailed: 'common.frame.missed.folderDeletion' });
  };

  return {
    sheet,
    setSheet,
    acting,
    sheetLoading: acting.busyWith?.sheet === sheet,
    handleSaveFolder,
    handleDeleteFolder,
  };
}
