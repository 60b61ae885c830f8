import { useQueries, type UseQueryResult } from '@tanstack/react-query';
import { useEffect, useMemo, useState } from 'react';
import { conversationQuery, useConversation, useConversations, useSettings } from '@/api/sharedQueries';
import { loadChatListSortPreference } from '@/chat-list/chatListPreferences';
import { buildSidebarConversations } from '@/core/conversations/list/buildSidebarConversations';
import { sortConversationsWithPinnedOnTop } from '@/core/conversations/list/pins';
import { mapPinnedItemsForList } from '@/core/conversations/list/storedPins';
import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { ChatListSort, Conversation } from '@/core/conversations/types';
import { logWarning } from '@/platform/log';

const NO_ROWS: Conversation[] = [];

const pickData = (results: UseQueryResult<Conversation>[]) => results.map(({ data }) => data);

/**
 * A chat that was left before its first answer still has a placeholder title, and only its cached copy tells it
 * from an empty one. The copies are watched, which keeps them in the cache, but never fetched from here.
 */
function useCachedUnnamedChats(index: Conversation[], activeId: string | null) {
  const queries = useMemo(
    () =>
      index
        .filter(({ id, title }) => id !== activeId && isPlaceholderNewConversationTitle(title))
        .map(({ id }) => ({ ...conversationQuery(id), enabled: false })),
    [index, activeId],
  );
  return useQueries({ queries, combine: pickData });
}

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
  const { data: index, isLoading, error, refetch } = useConversations();
  const rows = index ?? NO_ROWS;
  const active = useConversation(activeId).data;
  const unnamed = useCachedUnnamedChats(rows, activeId);
  const storedPins = useSettings().data?.pinnedItems;
  const sort = useStoredSort();

  const pinnedItems = useMemo(() => mapPinnedItemsForList(storedPins), [storedPins]);
  const conversations = useMemo(
    () => sortConversationsWithPinnedOnTop(buildSidebarConversations(rows, [...unnamed, active]), pinnedItems, sort),
    [rows, unnamed, active, pinnedItems, sort],
  );

  // A refresh that fails leaves the rows that were read before, and needs no word.
  return { conversations, pinnedItems, isLoading, loadError: index ? null : error, reload: refetch };
}
