import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { conversationQuery, useConversation, useConversations } from '@/api/sharedQueries';
import { buildSidebarConversations } from '@/core/conversations/list/buildSidebarConversations';
import { isVerifiedEmptyNewConversationForMobileList } from '@/core/conversations/list/visibility';

/** The conversations that the sidebar and the full list show, unsorted, with the two reads behind them. */
export function useVisibleConversations(activeId: string | null) {
  const cache = useQueryClient();
  const index = useConversations();
  const active = useConversation(activeId);
  const conversations = useMemo(() => {
    const rows = index.data ?? [];
    // The copy of a new chat that is left during its first answer has messages before the index tells of them.
    const copies = rows
      .filter(isVerifiedEmptyNewConversationForMobileList)
      .map(({ id }) => cache.getQueryData(conversationQuery(id).queryKey));
    return buildSidebarConversations(rows, [...copies, active.data]);
  }, [cache, index.data, active.data]);
  return { conversations, index, active };
}
