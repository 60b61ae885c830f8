import { type FolderGroup, groupChatsForFoldersTab } from '@/core/conversations/list/foldersTab';
import { partitionPinnedAndUnpinned } from '@/core/conversations/list/pins';
import { sortMultiDialogs } from '@/core/conversations/list/sorting';
import { filterVisibleConversations } from '@/core/conversations/list/visibility';
import type { ChatListSort, Conversation, ListFolder, MultiDialogEntry, PinnedItem } from '@/core/conversations/types';

type Section = 'pinned' | 'folders' | 'multi-model' | 'chats';

export type ChatListRow = { key: string } & (
  | { kind: 'section-header'; title: Section }
  | { kind: 'pinned-chat' | 'chat'; conversation: Conversation; isPinned: boolean }
  | { kind: 'folder-header'; folderId: string; folderName: string; collapsed: boolean }
  | { kind: 'folder-chat'; conversation: Conversation; folderId: string; folderName: string; isPinned: boolean }
  | { kind: 'multi-model'; title: string }
  | { kind: 'empty'; title: Section | 'folder'; folderId?: string }
);

type ChatListInput = {
  conversations: readonly Conversation[];
  folders: readonly ListFolder[];
  pinnedItems?: readonly PinnedItem[] | null;
  sortBy?: ChatListSort;
  expandedFolderIds: ReadonlySet<string>;
  /** Multi-model dialogs show only in the modes "separated" and "merged". */
  viewMode?: string;
  multiModelDialogs?: readonly MultiDialogEntry[];
};

function section(title: Section, rows: ChatListRow[]): ChatListRow[] {
  const header: ChatListRow = { key: `section-${title}`, kind: 'section-header', title };
  return rows.length > 0 ? [header, ...rows] : [header, { key: `empty-${title}`, kind: 'empty', title }];
}

function pinnedRow(conversation: Conversation): ChatListRow {
  return { key: `pinned-${conversation.id}`, kind: 'pinned-chat', conversation, isPinned: true };
}

function chatRow(conversation: Conversation): ChatListRow {
  return { key: `chat-${conversation.id}`, kind: 'chat', conversation, isPinned: false };
}

function multiModelRow({ id, title }: MultiDialogEntry): ChatListRow {
  return { key: `multi-${id}`, kind: 'multi-model', title: title || 'Multi-model chat' };
}

function folderRows(
  { folder, chats }: FolderGroup<ListFolder>,
  expanded: boolean,
  pinnedIds: ReadonlySet<string>,
): ChatListRow[] {
  const { id: folderId, name: folderName } = folder;
  const header: ChatListRow = {
    key: `folder-${folderId}`,
    kind: 'folder-header',
    folderId,
    folderName,
    collapsed: !expanded,
  };
  if (!expanded) return [header];
  if (chats.length === 0)
    return [header, { key: `folder-empty-${folderId}`, kind: 'empty', title: 'folder', folderId }];

  const rows = chats.map((conversation): ChatListRow => ({
    key: `folder-chat-${folderId}-${conversation.id}`,
    kind: 'folder-chat',
    conversation,
    folderId,
    folderName,
    isPinned: pinnedIds.has(conversation.id),
  }));
  return [header, ...rows];
}

/** Pins, folders, multi-model dialogs and the remaining chats as one flat list of rows. */
export function buildChatListRows(input: ChatListInput): ChatListRow[] {
  const { conversations, pinnedItems, sortBy, expandedFolderIds, viewMode, multiModelDialogs = [] } = input;
  const { pinned } = partitionPinnedAndUnpinned(filterVisibleConversations(conversations), pinnedItems);
  const pinnedIds = new Set(pinned.map(({ id }) => id));
  const { folders, unfoldered } = groupChatsForFoldersTab(conversations, input.folders, {
    folderSort: sortBy,
    chatSort: sortBy,
  });
  const chats = unfoldered.filter(({ id }) => !pinnedIds.has(id));
  const separated = viewMode === 'separated' ? multiModelDialogs : [];
  const merged = viewMode === 'merged' ? sortMultiDialogs(multiModelDialogs, 'name-asc') : [];

  return [
    ...section('pinned', pinned.map(pinnedRow)),
    ...section(
      'folders',
      folders.flatMap((group) => folderRows(group, expandedFolderIds.has(group.folder.id), pinnedIds)),
    ),
    ...(separated.length > 0 ? section('multi-model', separated.map(multiModelRow)) : []),
    ...section('chats', [...chats.map(chatRow), ...merged.map(multiModelRow)]),
  ];
}
