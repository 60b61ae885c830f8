import { useMemo } from 'react';
import { useConversation, useConversations } from '@/api/sharedQueries';
import { buildSidebarConversations } from '@/core/conversations/list/buildSidebarConversations';
import type { Conversation } from '@/core/conversations/types';
import { useUnnamedChats } from './useUnnamedChats';

const NO_ROWS: Conversation[] = [];

/** The conversations that the sidebar and the full list show, unsorted, with the two reads behind them. */
export function useVisibleConversations(activeId: string | null) {
  const index = useConversations();
  const rows = index.data ?? NO_ROWS;
  const active = useConversation(activeId);
  const { copies, areNewestRead } = useUnnamedChats(rows, index.dataUpdatedAt);
  const conversations = useMemo(
    () => buildSidebarConversations(rows, [...copies, active.data]),
    [rows, copies, active.data],
  );
  return { conversations, index, active, areNewestRead };
}
