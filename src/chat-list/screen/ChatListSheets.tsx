import { ConversationSheets } from '@/chat-list/menu/ConversationSheets';
import { MoveToFolderSheet } from '@/chat-list/MoveToFolderSheet';
import { isFolderSheet, type ChatListController } from '@/chat-list/useChatListController';
import { TextInputSheet } from '@/ui/sheets/TextInputSheet';
import { ChatListFilterSheet } from './ChatListFilterSheet';

const FILTER_MODES = { recents: 'sort-only', folders: 'folders-dual-sort', chats: 'sort-and-view' } as const;

export function ChatListSheets({ controller }: { controller: ChatListController }) {
  const { activeSheet, closeSheet, actionError, sheetLoading } = controller;
  const folderSheet = isFolderSheet(activeSheet) ? activeSheet : null;
  const conversationSheet = isFolderSheet(activeSheet) ? null : activeSheet;
  return (
    <>
      <ChatListFilterSheet
        visible={controller.filterSheetOpen}
        mode={FILTER_MODES[controller.activeTab]}
        sortBy={controller.sortBy}
        viewMode={controller.viewMode}
        {...controller.foldersSortPrefs}
        onClose={() => controller.setFilterSheetOpen(false)}
        onConfirm={controller.handleFilterConfirm}
      />
      <ConversationSheets actions={{ ...controller, activeSheet: conversationSheet }} />
      <TextInputSheet
        visible={folderSheet !== null}
        mode={folderSheet?.type ?? 'create-folder'}
        initialValue={folderSheet?.type === 'rename-folder' ? folderSheet.folder.name : ''}
        error={actionError}
        loading={sheetLoading}
        onClose={() => folderSheet && closeSheet(folderSheet.type)}
        onSave={controller.handleSaveFolder}
      />
      <MoveToFolderSheet
        visible={conversationSheet?.type === 'move'}
        folders={controller.folders}
        currentFolderId={conversationSheet?.conversation.folderId}
        error={actionError}
        loading={sheetLoading}
        onClose={() => closeSheet('move')}
        onSelectFolder={controller.handleMove}
      />
    </>
  );
}
