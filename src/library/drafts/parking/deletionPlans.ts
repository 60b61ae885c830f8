/** What deleting conversations changes. A plan only describes it: the host carries it out. */
import { hasPersistedBackendRecord } from '@/core/conversations/lifecycle/persistence';
import type { Conversation, PinnedItem } from '@/core/conversations/types';
import { distinctIds, isSameId, type MaybeId } from '@/library/drafts/compose/composeSessionIds';

type MaterializePair = { fromId?: MaybeId; draftId?: MaybeId } | null;

type Surroundings = {
  selectedConversationId?: MaybeId;
  inPlaceMaterializePair?: MaterializePair;
  pinnedItems?: readonly PinnedItem[] | null;
};

type ConversationDeletionPlan = {
  targetIds: string[];
  targetIdSet: Set<string>;
  updatedConversations: Conversation[];
  /** The targets that need a delete on the server. */
  persistedIdsToDelete: string[];
  affectsActiveConversation: boolean;
  nextPinnedItems: PinnedItem[];
  pinnedItemsChanged: boolean;
};

/** A surface and the draft that it was materialised as go together. */
export function resolveDraftDeletionConversationIds(conversationId: string, pair?: MaterializePair): string[] {
  const pairIds = [pair?.fromId, pair?.draftId];
  const isOfPair = pairIds.every(Boolean) && pairIds.includes(conversationId);
  return isOfPair ? distinctIds(conversationId, ...pairIds) : [conversationId];
}

export function isConversationActiveForDraftDeletion(selectedId: MaybeId, targetIds: readonly string[]): boolean {
  return targetIds.some((id) => isSameId(selectedId, id));
}

export function resolvePersistedConversationIdsToDelete(
  targetIds: readonly string[],
  conversations: readonly Conversation[],
  deleted: Conversation,
): string[] {
  const byId = new Map([...conversations, deleted].map((conversation) => [conversation.id, conversation]));
  return [...new Set(targetIds)].filter((id) => hasPersistedBackendRecord(byId.get(id)));
}

export function planBulkConversationDeletion(
  input: Surroundings & { allConversations: readonly Conversation[]; conversationsToDelete: readonly Conversation[] },
): ConversationDeletionPlan {
  const targetIdSet = new Set<string>();
  const persistedIds = new Set<string>();
  let remaining = [...input.allConversations];
  for (const conversation of input.conversationsToDelete) {
    const ids = resolveDraftDeletionConversationIds(conversation.id, input.inPlaceMaterializePair);
    for (const id of ids) targetIdSet.add(id);
    for (const id of resolvePersistedConversationIdsToDelete(ids, remaining, conversation)) persistedIds.add(id);
    remaining = remaining.filter(({ id }) => !targetIdSet.has(id));
  }

  const targetIds = [...targetIdSet];
  const pins = input.pinnedItems ?? [];
  const keptPins = pins.filter(({ id, type }) => type !== 'conversation' || !targetIdSet.has(id));
  return {
    targetIds,
    targetIdSet,
    updatedConversations: remaining,
    persistedIdsToDelete: [...persistedIds],
    affectsActiveConversation: isConversationActiveForDraftDeletion(input.selectedConversationId, targetIds),
    nextPinnedItems: keptPins.map((pin, order) => ({ ...pin, order })),
    pinnedItemsChanged: keptPins.length !== pins.length,
  };
}

export function planConversationDeletion(
  input: Surroundings & { conversation: Conversation; conversations: readonly Conversation[] },
): ConversationDeletionPlan {
  const { conversation, conversations: allConversations, ...surroundings } = input;
  return planBulkConversationDeletion({ ...surroundings, allConversations, conversationsToDelete: [conversation] });
}
