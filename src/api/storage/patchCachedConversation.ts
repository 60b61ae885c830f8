import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import type { Conversation } from '@/core/conversations/types';

function patchEntry<Data>(cache: QueryClient, queryKey: QueryKey, change: (data: Data) => Data): void {
  const filter = { queryKey, exact: true };
  function write(): void {
    const state = cache.getQueryState<Data>(queryKey);
    if (state?.data === undefined) return;
    // A patch doesn't count as a read: an entry that was stale stays stale.
    cache.setQueryData<Data>(queryKey, change(state.data), { updatedAt: state.dataUpdatedAt });
    if (state.isInvalidated) void cache.invalidateQueries({ ...filter, refetchType: 'none' });
  }

  write();
  if (!cache.isFetching(filter)) return;
  // The server may have answered that read before it stored the change, so the change is applied again after it.
  const unsubscribe = cache.getQueryCache().subscribe(() => {
    if (cache.isFetching(filter)) return;
    unsubscribe();
    write();
  });
}

/** Changes fields of a conversation in its cached record and in its index row. It creates neither of them. */
export function patchCachedConversation(id: string, fields: Partial<Conversation>, cache = queryClient): void {
  patchEntry<Conversation>(cache, queryKeys.conversation(id), (record) => ({ ...record, ...fields }));
  patchEntry<Conversation[]>(cache, queryKeys.conversations, (rows) =>
    rows.map((row) => (row.id === id ? { ...row, ...fields } : row)),
  );
}
