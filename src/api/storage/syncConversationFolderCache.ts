import type { QueryClient } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { applyFolderIdToConversations } from '@/core/conversations/list/folderMembers';
import type { Conversation } from '@/core/conversations/types';

/** Shows a move before the server has answered. What isn't cached stays so: an empty list would pass for a read one. */
export function syncConversationFolderCache(cache: QueryClient, conversationId: string, folderId: string | null): void {
  cache.setQueryData<Conversation[]>(
    queryKeys.conversations,
    (index) => index && applyFolderIdToConversations(index, conversationId, folderId),
  );
  cache.setQueryData<Conversation>(
    queryKeys.conversation(conversationId),
    (conversation) => conversation && { ...conversation, folderId },
  );
}
