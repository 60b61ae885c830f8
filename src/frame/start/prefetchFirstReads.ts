import type { FetchQueryOptions } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { hasStoredSession } from '@/api/session/tokenStore';
import { loadLastConversationId } from '@/platform/keyValueStore/lastConversation';
import { firstReads } from './firstReads';

/** Starts the chat's first reads side by side, before its screen has rendered. Their readers show any failure. */
export async function prefetchFirstReads(): Promise<void> {
  const [isSignedIn, lastId] = await Promise.all([hasStoredSession().catch(() => false), loadLastConversationId()]);
  if (!isSignedIn) return;
  for (const read of firstReads(lastId)) void queryClient.prefetchQuery(read as FetchQueryOptions);
}
