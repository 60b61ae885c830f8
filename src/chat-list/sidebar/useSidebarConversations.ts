import { useEffect, useMemo, useState } from 'react';
import { useSettings } from '@/api/sharedQueries';
import { loadChatListSortPreference } from '@/chat-list/chatListPreferences';
import { useVisibleConversations } from '@/chat-list/useVisibleConversations';
import { sortConversationsWithPinnedOnTop } from '@/core/conversations/list/pins';
import { mapPinnedItemsForList } from '@/core/conversations/list/storedPins';
import type { ChatListSort, Conversation } from '@/core/conversations/types';
import { logWarning } from '@/platform/log';
import { useShownTogether } from '@/ui/feedback/useShownTogether';

const NO_ROWS: Conversation[] = [];

function useStoredSort(): ChatListSort {
  const [sort, setSort] = useState<ChatListSort>('date-desc');
  useEffect(() => {
    loadChatListSortPreference('chats').then(setSort, (error: unknown) =>
      logWarning('SidebarChatsSection', 'failed to read the sort order', error),
    );
  }, []);
  return sort;
}

/** The visible conversations, the pinned ones first. */
export function useSidebarConversations(activeId: string | null) {
  const { conversations: visible, index } = useVisibleConversations(activeId);
  const settings = useSettings();
  const storedPins = settings.data?.pinnedItems;
  const sort = useStoredSort();

  const pinnedItems = useMemo(() => mapPinnedItemsForList(storedPins), [storedPins]);
  const conversations = useMemo(
    () => sortConversationsWithPinnedOnTop(visible, pinnedItems, sort),
    [visible, pinnedItems, sort],
  );

  // A refresh that fails leaves the rows that were read before, and needs no message.
  const loadError = index.data ? null : index.error;
  const areShown = useShownTogether(index.data !== undefined, !settings.isLoading);
  return {
    conversations: areShown ? conversations : NO_ROWS,
    pinnedItems,
    isLoading: !areShown && !loadError,
    loadError,
    reload: index.refetch,
  };
}
