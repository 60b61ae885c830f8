/** Which conversation a composer is parked in, and what that does to the list and the selection. */
import { hasPersistedBackendRecord } from '@/core/conversations/lifecycle/persistence';
import type { Conversation } from '@/core/conversations/types';
import { isDraftChat } from '@/library/conversations/lifecycle/conversationKinds';
import {
  isSameId,
  materializedDraftIdOf,
  type InPlacePair,
  type MaybeId,
} from '@/library/drafts/compose/composeSessionIds';
import { findDraftById, type MaybeConversations } from './draftDiscovery';

export type DraftTarget =
  | { action: 'none' }
  | { action: 'create' | 'update'; conversation: Conversation; dropSourceId?: string };

export type ParkOptions = { explicitPark?: boolean; force?: boolean };

type InPlaceContext = InPlacePair & { conversations?: MaybeConversations };

/** While the list doesn't hold the draft yet, the surface stands in for it under the draft's id. */
export function resolveInPlaceMaterializedDraft(
  conversation: Conversation,
  context?: InPlaceContext | null,
): Conversation | null {
  const id = materializedDraftIdOf(conversation.id, context);
  if (!id) return null;
  return findDraftById(context?.conversations, id) ?? { ...conversation, id, saved: true, hasPersistedRecord: true };
}

/** The options are those of the park as a whole. None of them changes its target. */
export function resolveDraftTarget(
  conversation: Conversation | null | undefined,
  _options?: ParkOptions,
  context?: InPlaceContext | null,
): DraftTarget {
  if (!conversation) return { action: 'none' };
  if (isDraftChat(conversation)) return { action: 'update', conversation };
  if (conversation.messages.length > 0) return { action: 'none' };
  const materialized = resolveInPlaceMaterializedDraft(conversation, context);
  if (materialized) return { action: 'update', conversation: materialized };

  const isBeingMaterialized =
    !hasPersistedBackendRecord(conversation) && isSameId(context?.inPlaceMaterializeFromId, conversation.id);
  return isBeingMaterialized ? { action: 'none' } : { action: 'create', conversation };
}

export function resolveDraftTargetForExplicitPark(
  conversations: MaybeConversations,
  conversation: Conversation | null | undefined,
  inPlaceMaterializeFromId?: MaybeId,
  inPlaceMaterializedDraftId?: MaybeId,
): DraftTarget {
  const context = { conversations, inPlaceMaterializeFromId, inPlaceMaterializedDraftId };
  return resolveDraftTarget(conversation, { explicitPark: true }, context);
}

/** Puts the draft first, in place of its older copy and of the row with `dropId`. */
export function mergeUpdatedDraftIntoConversations(
  conversations: readonly Conversation[],
  draft: Conversation,
  dropId?: string,
): Conversation[] {
  return [draft, ...conversations.filter(({ id }) => id !== draft.id && id !== dropId)];
}

export function mergeMaterializedDraftIntoConversations(
  conversations: readonly Conversation[],
  draft: Conversation,
  sourceId: string,
): Conversation[] {
  return mergeUpdatedDraftIntoConversations(conversations, draft, sourceId);
}

export function applyParkedDraftToConversations(
  target: DraftTarget,
  conversations: readonly Conversation[],
  draft: Conversation,
  sourceId: string,
): readonly Conversation[] {
  if (target.action === 'none') return conversations;
  return target.action === 'create'
    ? mergeMaterializedDraftIntoConversations(conversations, draft, sourceId)
    : mergeUpdatedDraftIntoConversations(conversations, draft, target.dropSourceId);
}

/** The stored draft that a send from an unsaved surface goes to. */
export function resolvePersistedTargetForVirtualSend(
  conversation: Conversation,
  conversations: MaybeConversations,
  inPlaceMaterializeFromId?: MaybeId,
  inPlaceMaterializedDraftId?: MaybeId,
): Conversation | null {
  if (hasPersistedBackendRecord(conversation)) return null;
  const pair = { inPlaceMaterializeFromId, inPlaceMaterializedDraftId };
  return findDraftById(conversations, materializedDraftIdOf(conversation.id, pair));
}

/** Whether storing an unsaved surface gave it another id. */
export function isVirtualDraftMaterializeRekey(
  target: DraftTarget,
  conversation: Conversation,
  nextId: string,
): boolean {
  return target.action === 'create' && !hasPersistedBackendRecord(conversation) && conversation.id !== nextId;
}

/** The view stays on an unsaved surface whose draft has an id of its own. */
export function shouldSwitchSelectionOnMaterialize(
  target: DraftTarget,
  conversation: Conversation,
  nextId: string,
): boolean {
  if (target.action === 'none' || isVirtualDraftMaterializeRekey(target, conversation, nextId)) return false;
  return target.action === 'create' || target.conversation.id === conversation.id;
}

/** The selection follows a draft only while the user is still on the surface that it came from. */
export function shouldApplyMaterializeSelectionSwitch(sourceId: MaybeId, selectedId: MaybeId): boolean {
  return isSameId(sourceId?.trim(), selectedId?.trim());
}

export function shouldApplyDraftMaterializeSelectionUpdate(input: {
  sourceConversationId?: MaybeId;
  currentSelectedConversationId?: MaybeId;
}): boolean {
  return shouldApplyMaterializeSelectionSwitch(input.sourceConversationId, input.currentSelectedConversationId);
}
