import type { FetchQueryOptions } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { hasStoredSession } from '@/api/session/tokenStore';
import { loadLastConversationId } from '@/platform/keyValueStore/lastConversation';
import { initialQueries } from './initialQueries';

/** Starts the chat's initial queries side by side, before its screen has rendered. Their readers show any failure. */
export async function prefetchInitialQueries(): Promise<void> {
  const [isSignedIn, lastId] = await Promise.all([hasStoredSession().catch(() => false), loadLastConversationId()]);
  if (!isSignedIn) return;
  for (const query of initialQueries(lastId)) void queryClient.prefetchQuery(query as FetchQueryOptions);
}
