/** The chat's flows read the server-state cache through these functions, at the moment they need it. */
import { withTotalTimeout } from '@/api/client/withTotalTimeout';
import { queryClient } from '@/api/queryClient';
import { conversationQuery, modelsQuery, publicConfigQuery, settingsQuery } from '@/api/sharedQueries';
import { chooseModel, wishesOfChat, type ChosenModel, type ModelWishes } from '@/core/models/chooseModel';
import { shownMessagesOf } from './chatEntries';
import { cachedConversation } from './conversationCache';

export const accountSettings = () => queryClient.getQueryData(settingsQuery.queryKey);
export const publicConfig = () => queryClient.getQueryData(publicConfigQuery.queryKey);
export const modelCatalog = () => queryClient.getQueryData(modelsQuery.queryKey) ?? [];

/** True while what the chat's model depends on is being read and no try has failed: further tries take long. */
export function isModelComing(conversationId: string | null): boolean {
  const reads = [
    modelsQuery,
    settingsQuery,
    publicConfigQuery,
    ...(conversationId ? [conversationQuery(conversationId)] : []),
  ];
  const states = reads.flatMap(({ queryKey }) => queryClient.getQueryState(queryKey) ?? []);
  const unread = states.filter(({ data }) => data === undefined);
  return unread.length > 0 && unread.every((read) => read.fetchStatus === 'fetching' && !read.fetchFailureReason);
}

/** The model that the chat goes on with. For a message that is sent again, `asked` is the model that it names. */
export function modelOfChat(
  conversationId: string | null,
  { picked, asked }: Pick<ModelWishes, 'picked' | 'asked'> = {},
): ChosenModel {
  const own = wishesOfChat(shownMessagesOf(conversationId), cachedConversation(conversationId)?.model?.id);
  const defaults = { account: accountSettings(), portalDefault: publicConfig()?.defaultModel };
  return chooseModel({ ...defaults, ...own, picked, asked: asked ?? own.asked }, modelCatalog());
}

/** A quick user can send before the initial queries end. Never fails: the privacy gate handles what stays unknown. */
export async function awaitInitialQueries(conversationId: string | null): Promise<void> {
  const reads = [
    !publicConfig() && queryClient.prefetchQuery(publicConfigQuery),
    !accountSettings() && queryClient.prefetchQuery(settingsQuery),
    // An empty list counts as unread, however fresh it is.
    modelCatalog().length === 0 && queryClient.prefetchQuery({ ...modelsQuery, staleTime: 0 }),
    conversationId &&
      !cachedConversation(conversationId) &&
      queryClient.prefetchQuery(conversationQuery(conversationId)),
  ].filter((read) => read instanceof Promise);
  if (reads.length === 0) return;
  await withTotalTimeout((limit) =>
    Promise.race([Promise.all(reads), new Promise((end) => limit.addEventListener('abort', end))]),
  );
}
