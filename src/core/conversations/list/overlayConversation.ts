import type { Conversation } from '@/core/conversations/types';

/** Lays a freshly read conversation over its row, or puts it in front while the index lacks it. */
export function overlayConversation(
  list: Conversation[],
  conversation: Conversation | null | undefined,
): Conversation[] {
  if (!conversation?.id) return list;
  const position = list.findIndex(({ id }) => id === conversation.id);
  if (position === -1) return [conversation, ...list];
  return list.map((row, index) => (index === position ? { ...row, ...conversation } : row));
}
