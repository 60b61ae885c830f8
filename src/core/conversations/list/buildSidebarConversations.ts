import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { Conversation } from '@/core/conversations/types';
import { overlayConversation } from './overlayConversation';
import { filterVisibleConversations } from './visibility';

/** The portal names a chat after its first answer, and the index may learn the name before the loaded copy does. */
function withListedTitle(loaded: Conversation, index: readonly Conversation[]): Conversation {
  if (!isPlaceholderNewConversationTitle(loaded.title)) return loaded;
  const row = index.find(({ id }) => id === loaded.id);
  return row ? { ...loaded, title: row.title } : loaded;
}

/** The rows to list: the index with the conversations that were loaded whole laid over it. */
export function buildSidebarConversations(
  index: Conversation[],
  loaded: readonly (Conversation | undefined)[],
): Conversation[] {
  return filterVisibleConversations(
    loaded.reduce((rows, copy) => overlayConversation(rows, copy && withListedTitle(copy, index)), index),
  );
}
