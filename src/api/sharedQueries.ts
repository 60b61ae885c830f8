import { queryOptions, useQuery } from '@tanstack/react-query';
import { isNotFound } from '@/api/client/ApiError';
import { fetchModels, fetchPublicConfig } from '@/api/services/catalog';
import { fetchSettings } from '@/api/settings/settingsEndpoint';
import { fetchConversationIndex, fetchMultiDialogIndex } from '@/api/storage/conversationIndex';
import { fetchConversation } from '@/api/storage/conversations';
import type { Conversation } from '@/core/conversations/types';
import { queryClient } from './queryClient';
import { queryKeys } from './queryKeys';

export const settingsQuery = queryOptions({ queryKey: queryKeys.settings, queryFn: () => fetchSettings() });

/** Holds the policies, which an administrator may change while somebody is signed in. */
export const publicConfigQuery = queryOptions({
  queryKey: queryKeys.publicConfig,
  queryFn: () => fetchPublicConfig(),
  staleTime: 120_000,
  gcTime: Infinity,
});

export const modelsQuery = queryOptions({ queryKey: queryKeys.models, queryFn: () => fetchModels() });

export const conversationsQuery = queryOptions({
  queryKey: queryKeys.conversations,
  queryFn: () => fetchConversationIndex(),
});

export const multiDialogIndexQuery = queryOptions({
  queryKey: queryKeys.multiDialogIndex,
  queryFn: () => fetchMultiDialogIndex(),
});

export function conversationQuery(id: string) {
  return queryOptions({
    queryKey: queryKeys.conversation(id),
    queryFn: ({ client }) =>
      fetchConversation(id).catch((error: unknown) => {
        // Another device may have deleted it, and the lists still show it.
        if (isNotFound(error)) void client.invalidateQueries({ queryKey: queryKeys.conversations });
        throw error;
      }),
  });
}

/** Reads the conversation now. It goes through the cache, so that no answer overtakes that of a later read. */
export function readConversationAfresh(id: string): Promise<Conversation> {
  return queryClient.fetchQuery({ ...conversationQuery(id), staleTime: 0, retry: false });
}

export function useSettings({ enabled = true }: { enabled?: boolean } = {}) {
  return useQuery({ ...settingsQuery, enabled });
}

export function usePublicConfig() {
  return useQuery(publicConfigQuery);
}

export function useModels() {
  return useQuery(modelsQuery);
}

export function useConversations() {
  return useQuery(conversationsQuery);
}

/** Reads nothing while there is no id. */
export function useConversation(id: string | null | undefined) {
  return useQuery({ ...conversationQuery(id ?? ''), enabled: Boolean(id) });
}
