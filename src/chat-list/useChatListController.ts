import { useState } from 'react';
import { moveConversationToFolder } from '@/folders/moveConversationToFolder';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { useConversationNavigation } from '@/state/useConversationNavigation';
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
  const { t } = useTranslation();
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

  const setActionError = (text: string | null) => {
    chatActions.setActionError(text);
    folderActions.setError(text);
  };

  /** A sheet also reports its close after its closing animation, when the error may be that of a failed move. */
  const closeSheet = (type: ChatListSheet['type']) => {
    if (activeSheet?.type !== type) return;
    setActiveSheet(null);
    if (type !== 'share' && type !== 'info') setActionError(null);
  };

  /** Never rejects: a refusal becomes the action error. */
  const moveChatToFolder = (conversationId: string, folderId: string | null) => {
    if (folderId) expandedFolders.add(folderId);
    return chatActions.runAction(() => moveConversationToFolder(conversationId, folderId, CHAT_LIST_KEYS));
  };

  const handleMove = async (folderId: string | null) => {
    const sheet = chatActions.activeSheet;
    if (sheet?.type !== 'move') return;
    await moveChatToFolder(sheet.conversation.id, folderId);
    chatActions.setActiveSheet((current) => (current === sheet ? null : current));
  };

  const openChat = (conversationId: string) =>
    openConversation(conversationId).catch((error: unknown) =>
      chatActions.setActionError(failureText(error, t('common.chatList.errors.generic'))),
    );

  return {
    ...choices,
    ...data,
    activeSheet,
    setActiveSheet,
    closeSheet,
    actionError: chatActions.actionError ?? folderActions.error,
    setActionError,
    actionLoading: chatActions.actionLoading || folderActions.isBusy,
    filterSheetOpen,
    setFilterSheetOpen,
    expandedFolderIds: expandedFolders.ids,
    toggleFolder: expandedFolders.toggle,
    openChat,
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
