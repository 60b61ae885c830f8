import { useState } from 'react';
import { moveConversationToFolder } from '@/folders/moveConversationToFolder';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { useAction } from '@/ui/useAction';
import { CHAT_LIST_KEYS } from './menu/conversationActions';
import { useFolderActions, type FolderSheet } from './screen/useFolderActions';
import { useIdSet } from './screen/useIdSet';
import { useListChoices } from './screen/useListChoices';
import { useListData } from './screen/useListData';
import { useConversationSheetActions, type ActiveConversationSheet } from './useConversationSheetActions';

export type ChatListSheet = ActiveConversationSheet | FolderSheet;

export type ChatListController = ReturnType<typeof useChatListController>;

export function isFolderSheet(sheet: ChatListSheet | null): sheet is FolderSheet {
  return sheet?.type === 'create-folder' || sheet?.type === 'rename-folder';
}

/** Everything that the full chat list knows and does. It lives as long as the screen. */
export function useChatListController() {
  const choices = useListChoices();
  const data = useListData(choices);
  const chatActions = useConversationSheetActions({
    conversations: data.visibleConversations,
    pinnedItems: data.pinnedItems,
  });
  const folderActions = useFolderActions(data.visibleConversations);
  const expandedFolders = useIdSet<string>();
  const [filterSheetOpen, setFilterSheetOpen] = useState(false);
  const { openConversation, showChat } = useConversationNavigation();
  const activeSheet: ChatListSheet | null = chatActions.activeSheet ?? folderActions.sheet;

  const setActiveSheet = (sheet: ChatListSheet | null) => {
    if (!sheet || isFolderSheet(sheet)) folderActions.setSheet(sheet);
    if (!isFolderSheet(sheet)) chatActions.setActiveSheet(sheet);
  };

  /** A sheet also reports its close after its closing animation, when the error may be that of a failed move. */
  const closeSheet = (type: ChatListSheet['type']) => {
    if (activeSheet?.type !== type) return;
    setActiveSheet(null);
    if (type === 'share' || type === 'info') return;
    chatActions.clearActionError();
    folderActions.acting.clearError();
  };

  const moveChatToFolder = (conversationId: string, folderId: string | null, sheet?: ActiveConversationSheet) => {
    if (folderId) expandedFolders.add(folderId);
    chatActions.runAction({
      save: () =>
        moveConversationToFolder(conversationId, folderId, CHAT_LIST_KEYS).finally(() =>
          chatActions.setActiveSheet((current) => (current === sheet ? null : current)),
        ),
      whatFailed: 'common.frame.missed.chatMove',
      sheet,
    });
  };

  const handleMove = (folderId: string | null) => {
    const sheet = chatActions.activeSheet;
    if (sheet?.type === 'move') moveChatToFolder(sheet.conversation.id, folderId, sheet);
  };

  const opening = useAction(openConversation, 'common.chatList.errors.generic', {
    overlaps: true,
    mayFailUnseen: true,
  });

  return {
    ...choices,
    ...data,
    activeSheet,
    setActiveSheet,
    closeSheet,
    actionError: chatActions.actionError ?? folderActions.acting.error ?? opening.error,
    actionLoading: chatActions.actionLoading || folderActions.acting.busy,
    sheetLoading: chatActions.sheetLoading || folderActions.sheetLoading,
    filterSheetOpen,
    setFilterSheetOpen,
    expandedFolderIds: expandedFolders.ids,
    toggleFolder: expandedFolders.toggle,
    openChat: opening.run,
    /** The app has no view of a multi-model dialog, so this only shows the chat section. */
    openMultiDialog: (_multiDialogId: string) => showChat(),
    getMenuActions: chatActions.getMenuActions,
    handleMenuAction: chatActions.handleMenuAction,
    handleRename: chatActions.handleRename,
    handleDelete: chatActions.handleDelete,
    handleMove,
    moveChatToFolder,
    handleSaveFolder: folderActions.handleSaveFolder,
    handleDeleteFolder: folderActions.handleDeleteFolder,
  };
}
