import type { ChatListSort, Conversation, MultiDialogEntry, PinnedItem } from '@/core/conversations/types';
import { partitionPinnedAndUnpinned } from './pins';
import { sortConversationsByPreference, sortMultiDialogs } from './sorting';
import { filterVisibleConversations } from './visibility';

export type ChatListViewMode = 'by-type' | 'mixed';

export type ChatsTabGroups = {
  pinned: Conversation[];
  multiModel: MultiDialogEntry[];
  basic: Conversation[];
  quickChat: Conversation[];
};

type ChatsTabInput = {
  conversations: readonly Conversation[];
  pinnedItems?: readonly PinnedItem[] | null;
  multiDialogs?: readonly MultiDialogEntry[] | null;
  sort?: ChatListSort;
};

export function groupChatsForChatsTab({
  conversations,
  pinnedItems,
  multiDialogs,
  sort,
}: ChatsTabInput): ChatsTabGroups {
  const { pinned, unpinned } = partitionPinnedAndUnpinned(filterVisibleConversations(conversations), pinnedItems);
  return {
    pinned,
    multiModel: sortMultiDialogs(multiDialogs ?? [], sort),
    basic: sortConversationsByPreference(unpinned, sort),
    quickChat: [],
  };
}

/** "merged" is what older versions stored for "mixed". */
export function normalizeChatListViewMode(value: unknown): ChatListViewMode {
  return value === 'mixed' || value === 'merged' ? 'mixed' : 'by-type';
}
