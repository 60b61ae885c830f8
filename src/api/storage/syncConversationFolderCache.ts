import type { QueryClient } from '@tanstack/react-query';
import { patchCachedConversation } from './patchCachedConversation';

/** Shows a move before the server has answered. */
export function syncConversationFolderCache(cache: QueryClient, conversationId: string, folderId: string | null): void {
  patchCachedConversation(conversationId, { folderId }, cache);
}
