import type { Conversation, MaybeConversation } from '@/core/conversations/types';
import { isDraftChat, isPendingOptimisticNewChat } from '@/library/conversations/lifecycle/conversationKinds';
import {
  isSameId,
  materializedDraftIdOf,
  type InPlacePair,
  type MaybeId,
} from '@/library/drafts/compose/composeSessionIds';
import { isConversationCreateInFlight } from './parkingHolds';

export type MaybeConversations = readonly Conversation[] | null | undefined;

export function findAllDrafts(conversations: MaybeConversations): Conversation[] {
  return conversations?.filter(isDraftChat) ?? [];
}

export function findExistingDraft(conversations: MaybeConversations): Conversation | undefined {
  return conversations?.find(isDraftChat);
}

export function hasAnyDraft(conversations: MaybeConversations): boolean {
  return findExistingDraft(conversations) !== undefined;
}

export function findDraftById(conversations: MaybeConversations, id: MaybeId): Conversation | null {
  return findAllDrafts(conversations).find((draft) => isSameId(id, draft.id)) ?? null;
}

export function isDraftableComposeSurface(conversation: MaybeConversation): boolean {
  return Boolean(conversation) && !conversation?.messages?.length;
}

/** True while the chat's own record is being created on the server. */
export function shouldDeferEagerMaterializeForPendingCreate(conversation: MaybeConversation): boolean {
  return isPendingOptimisticNewChat(conversation) || isConversationCreateInFlight(conversation?.id);
}

/** A scheduled id that has left the list was replaced by the server's, so the live surface may still be the same. */
export function shouldContinueEagerMaterializePendingCreateRetry(input: {
  live: MaybeConversation;
  scheduleForConversationId: string;
  conversations?: MaybeConversations;
}): boolean {
  const { live, scheduleForConversationId: scheduledId, conversations } = input;
  if (live?.id === scheduledId) return true;
  return !conversations?.some(({ id }) => id === scheduledId) && isDraftableComposeSurface(live);
}

/** The draft that held what the user has just removed from the composer. */
export function resolveDraftToDiscardOnEmptyComposer(
  input: InPlacePair & {
    selectedConversation?: Conversation | null;
    conversations?: MaybeConversations;
    lastMaterializedDraftId?: MaybeId;
  },
): Conversation | null {
  const { selectedConversation: selected, conversations } = input;
  if (!selected) return null;
  if (isDraftChat(selected)) return selected;
  const wasMaterialized = [input.inPlaceMaterializedDraftId, input.lastMaterializedDraftId].includes(selected.id);
  return (
    findDraftById(conversations, materializedDraftIdOf(selected.id, input)) ??
    (wasMaterialized ? findDraftById(conversations, selected.id) : null)
  );
}

/** "Generating #4" when the highest in the list is "Generating #3". */
export function nextGeneratingDraftTitle(conversations: readonly Partial<Conversation>[] | null | undefined): string {
  const numbers = (conversations ?? []).map(({ title }) => /^Generating #(\d+)$/.exec(title?.trim() ?? '')?.[1] ?? 0);
  return `Generating #${Math.max(0, ...numbers.map(Number)) + 1}`;
}
