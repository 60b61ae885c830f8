import { normalizeFolderId } from '@/core/conversations/folderIds';
import type { ChatFolder, ChatListSort, Conversation, ListFolder } from '@/core/conversations/types';
import { sortConversationsByPreference, sortFoldersByPreference } from './sorting';
import { filterVisibleConversations } from './visibility';

export type FolderGroup<Folder = ChatFolder> = { folder: Folder; chats: Conversation[] };

export type FoldersTabGroups<Folder = ChatFolder> = { folders: FolderGroup<Folder>[]; unfoldered: Conversation[] };

export function groupChatsForFoldersTab<Folder extends ListFolder>(
  conversations: readonly Conversation[],
  folders: readonly Folder[],
  { folderSort, chatSort }: { folderSort?: ChatListSort; chatSort?: ChatListSort } = {},
): FoldersTabGroups<Folder> {
  const chatFolders = sortFoldersByPreference(folders, folderSort);
  const chatsByFolderId = new Map<string | null, Conversation[]>(chatFolders.map(({ id }) => [id, []]));
  const unfoldered: Conversation[] = [];

  // The chats are sorted once and then distributed, so many folders cost no more than one.
  for (const chat of sortConversationsByPreference(filterVisibleConversations(conversations), chatSort)) {
    (chatsByFolderId.get(normalizeFolderId(chat.folderId)) ?? unfoldered).push(chat);
  }
  return {
    folders: chatFolders.map((folder) => ({ folder, chats: chatsByFolderId.get(folder.id) ?? [] })),
    unfoldered,
  };
}
