import type { ChatListSort, Conversation, PinnedItem } from '@/core/conversations/types';
import { sortConversationsByPreference } from './sorting';

type Pins = readonly PinnedItem[] | null | undefined;

export function getPinnedConversationIds(pinnedItems: Pins): string[] {
  return (pinnedItems ?? [])
    .filter((pin) => pin.type === 'conversation')
    .sort((a, b) => a.order - b.order)
    .map((pin) => pin.id);
}

export function isConversationPinned(id: string, pinnedItems: Pins): boolean {
  return (pinnedItems ?? []).some((pin) => pin.type === 'conversation' && pin.id === id);
}

export function resolveConversationRowIconKind(id: string, pinnedItems: Pins): 'pin' | 'messageCircle' {
  return isConversationPinned(id, pinnedItems) ? 'pin' : 'messageCircle';
}

/** The pinned ones in pin order, the others in list order. */
export function partitionPinnedAndUnpinned(
  conversations: readonly Conversation[],
  pinnedItems: Pins,
): { pinned: Conversation[]; unpinned: Conversation[] } {
  const pinnedIds = new Set(getPinnedConversationIds(pinnedItems));
  const pinnedById = new Map<string, Conversation>();
  const unpinned: Conversation[] = [];
  for (const conversation of conversations) {
    if (pinnedIds.has(conversation.id)) pinnedById.set(conversation.id, conversation);
    else unpinned.push(conversation);
  }
  return { pinned: [...pinnedIds].flatMap((id) => pinnedById.get(id) ?? []), unpinned };
}

export function sortConversationsWithPinnedOnTop(
  conversations: readonly Conversation[],
  pinnedItems: Pins,
  sort: ChatListSort = 'date-desc',
): Conversation[] {
  const { pinned, unpinned } = partitionPinnedAndUnpinned(conversations, pinnedItems);
  return [...pinned, ...sortConversationsByPreference(unpinned, sort)];
}
