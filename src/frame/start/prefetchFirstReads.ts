import { queryClient } from '@/api/queryClient';
import { hasStoredSession } from '@/api/session/tokenStore';
import {
  conversationQuery,
  conversationsQuery,
  modelsQuery,
  publicConfigQuery,
  settingsQuery,
} from '@/api/sharedQueries';
import { loadLastConversationId } from '@/platform/keyValueStore/lastConversation';

/** Starts the chat's first reads side by side, before its screen has rendered. Their readers show any failure. */
export async function prefetchFirstReads(): Promise<void> {
  const [isSignedIn, lastId] = await Promise.all([hasStoredSession().catch(() => false), loadLastConversationId()]);
  if (!isSignedIn) return;
  void queryClient.prefetchQuery(conversationsQuery);
  void queryClient.prefetchQuery(settingsQuery);
  if (lastId) void queryClient.prefetchQuery(conversationQuery(lastId));
  void queryClient.prefetchQuery(publicConfigQuery);
  void queryClient.prefetchQuery(modelsQuery);
}
