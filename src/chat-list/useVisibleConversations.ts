import { useQueries, type UseQueryResult } from '@tanstack/react-query';
import { useMemo } from 'react';
import { conversationQuery, useConversation, useConversations } from '@/api/sharedQueries';
import { buildSidebarConversations } from '@/core/conversations/list/buildSidebarConversations';
import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { Conversation } from '@/core/conversations/types';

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

/** The conversations that the sidebar and the full list show, unsorted, with the read of the index behind them. */
export function useVisibleConversations(activeId: string | null) {
  const index = useConversations();
  const rows = index.data ?? NO_ROWS;
  const active = useConversation(activeId).data;
  const unnamed = useCachedUnnamedChats(rows, activeId);
  const conversations = useMemo(() => buildSidebarConversations(rows, [...unnamed, active]), [rows, unnamed, active]);
  return { conversations, index };
}
