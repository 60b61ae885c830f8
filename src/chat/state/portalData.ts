/** The chat's flows read the server-state cache through these functions, at the moment they need it. */
import { inTime } from '@/api/client/inTime';
import { queryClient } from '@/api/queryClient';
import { conversationQuery, modelsQuery, publicConfigQuery, settingsQuery } from '@/api/sharedQueries';
import { resolveAccountDefaultModelId } from '@/core/models/modelChoice';
import { cachedConversation } from './conversationCache';

export const accountSettings = () => queryClient.getQueryData(settingsQuery.queryKey);
export const publicConfig = () => queryClient.getQueryData(publicConfigQuery.queryKey);
export const modelCatalog = () => queryClient.getQueryData(modelsQuery.queryKey) ?? [];

export function modelContext(conversationId: string | null) {
  return {
    catalog: modelCatalog(),
    conversation: cachedConversation(conversationId),
    defaultModelId: resolveAccountDefaultModelId(accountSettings(), publicConfig()?.defaultModel),
  };
}

/** A quick user can send before the first reads are back. Never fails: the privacy gate handles what stays unknown. */
export async function awaitFirstReads(conversationId: string | null): Promise<void> {
  const reads = [
    !publicConfig() && queryClient.prefetchQuery(publicConfigQuery),
    !accountSettings() && queryClient.prefetchQuery(settingsQuery),
    modelCatalog().length === 0 && queryClient.prefetchQuery(modelsQuery),
    conversationId &&
      !cachedConversation(conversationId) &&
      queryClient.prefetchQuery(conversationQuery(conversationId)),
  ].filter((read) => read instanceof Promise);
  if (reads.length === 0) return;
  await inTime((limit) =>
    Promise.race([Promise.all(reads), new Promise((end) => limit.addEventListener('abort', end))]),
  );
}
