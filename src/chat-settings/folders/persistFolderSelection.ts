import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { syncConversationFolderCache } from '@/api/storage/syncConversationFolderCache';
import { isPersistableConversationId } from '@/core/chat-settings/settingsKey';
import type { Conversation } from '@/core/conversations/types';
import { persistConversationChatSettings } from '@/state/chat-settings/persistChatSettings';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';

/** While the conversation is still loading, the store holds only the default: then the list knows better. */
function findStoredFolderId(conversationId: string): string | null {
  const record =
    queryClient.getQueryData<Conversation>(queryKeys.conversation(conversationId)) ??
    queryClient.getQueryData<Conversation[]>(queryKeys.conversations)?.find(({ id }) => id === conversationId);
  return (record ?? useChatSettingsStore.getState().get(conversationId)).folderId ?? null;
}

/** Moves the chat at once. When the portal refuses, the chat is put back and the failure passed on. */
export async function persistFolderSelection(settingsKey: string, folderId: string | null): Promise<void> {
  const store = useChatSettingsStore.getState();
  if (!isPersistableConversationId(settingsKey)) return store.patch(settingsKey, { folderId });

  const show = (shownFolderId: string | null) => {
    store.patch(settingsKey, { folderId: shownFolderId });
    syncConversationFolderCache(queryClient, settingsKey, shownFolderId);
  };

  const formerFolderId = findStoredFolderId(settingsKey);
  show(folderId);
  try {
    await persistConversationChatSettings(settingsKey, store.get(settingsKey), { metadataOnly: true });
  } catch (error) {
    show(formerFolderId);
    throw error;
  }

  await Promise.all(
    [queryKeys.conversations, queryKeys.conversation(settingsKey)].map(async (queryKey) => {
      // A first read that is under way would be joined, not repeated, and may still name the former folder.
      await queryClient.cancelQueries({ queryKey });
      await queryClient.invalidateQueries({ queryKey });
    }),
  );
}
