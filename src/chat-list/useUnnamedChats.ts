import { useQueries, useQueryClient, type QueryClient, type UseQueryResult } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { conversationQuery } from '@/api/sharedQueries';
import { fetchConversation } from '@/api/storage/conversations';
import { getConversationTimestamp } from '@/core/conversations/activityTime';
import { isHiddenUsedConversation } from '@/core/conversations/list/visibility';
import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { Conversation } from '@/core/conversations/types';
import { useAppStore } from '@/state/useAppStore';

const READS_AT_ONCE = 3;

/** Reads the chats whole, until the returned function is called. A copy that holds messages isn't read again. */
function readChats(cache: QueryClient, ids: string[]): () => void {
  const waiting = [...ids];
  async function readOn(): Promise<void> {
    for (let id = waiting.shift(); id; id = waiting.shift()) {
      // The open chat is read by its screen.
      if (id !== useAppStore.getState().activeConversationId) await cache.prefetchQuery(readOnce(id));
    }
  }
  for (let reader = 0; reader < READS_AT_ONCE; reader += 1) void readOn();
  return () => void waiting.splice(0);
}

const readOnce = (id: string) => ({
  ...conversationQuery(id),
  // After a 404 the shared function reads the index again, which would start these reads over.
  queryFn: () => fetchConversation(id),
  staleTime: ({ state }: { state: { data?: Conversation } }) => (state.data?.messages.length ? Infinity : 0),
});

const newestFirst = (rows: Conversation[]) =>
  rows.sort((a, b) => getConversationTimestamp(b) - getConversationTimestamp(a));

const splitReads = (results: UseQueryResult<Conversation>[]) => ({
  copies: results.map(({ data }) => data),
  areRead: results.map(({ isPending }) => !isPending),
});

/**
 * The whole copies of the chats that have no name yet. Their index rows look like those of empty chats, and only the
 * messages tell them apart. The server's state says which of them are worth a read; of the others a copy counts that
 * the chat itself has left in the cache.
 */
export function useUnnamedChats(index: Conversation[], indexReadAt: number) {
  const cache = useQueryClient();
  const { used, queries } = useMemo(() => {
    const unnamed = index.filter(({ title }) => isPlaceholderNewConversationTitle(title));
    const used = newestFirst(unnamed.filter(isHiddenUsedConversation)).map(({ id }) => id);
    const ids = new Set([...used, ...unnamed.map(({ id }) => id)]);
    return { used, queries: Array.from(ids, (id) => ({ ...conversationQuery(id), enabled: false })) };
  }, [index]);
  const { copies, areRead } = useQueries({ queries, combine: splitReads });

  // Each read of the index tries again what couldn't be read.
  useEffect(() => readChats(cache, used), [cache, used, indexReadAt]);

  return {
    copies,
    /** The newest would come in above the rows that one looks at first. */
    areNewestRead: areRead.slice(0, Math.min(used.length, READS_AT_ONCE)).every(Boolean),
  };
}
