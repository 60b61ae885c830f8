/*
 * A compose surface is the composer of a conversation without messages. When it is stored as a draft while the view
 * stays on it, it is "materialised in place": from then on two ids name it, its own and the draft's.
 */
import type { MaybeConversation } from '@/core/conversations/types';
import { isPendingOptimisticNewChat } from '@/library/conversations/lifecycle/conversationKinds';

/** An empty id counts as none. */
export type MaybeId = string | null | undefined;

export type InPlacePair = { inPlaceMaterializeFromId?: MaybeId; inPlaceMaterializedDraftId?: MaybeId };
export type ComposeSessionIds = InPlacePair & { conversationId?: MaybeId };

/** The ids that are set, each once. */
export function distinctIds(...ids: MaybeId[]): string[] {
  return [...new Set(ids.flatMap((id) => id || []))];
}

/** Two missing ids aren't the same. */
export function isSameId(a: MaybeId, b: MaybeId): boolean {
  return Boolean(a) && a === b;
}

/** The draft's id when `id` is the surface that it was materialised from. */
export function materializedDraftIdOf(id: MaybeId, pair: InPlacePair | null | undefined): string | null {
  return (isSameId(id, pair?.inPlaceMaterializeFromId) && pair?.inPlaceMaterializedDraftId) || null;
}

/** The draft's id once the surface is materialised, else the view's own. */
export function resolveComposerDraftStorageId(ids: ComposeSessionIds): string | null {
  return materializedDraftIdOf(ids.conversationId, ids) ?? resolveSessionDraftStorageId(ids);
}

/** The session's copy stays under the view's id, also after a materialisation. */
export function resolveSessionDraftStorageId({ conversationId }: ComposeSessionIds): string | null {
  return conversationId || null;
}

export function resolveDraftUploadSessionLookupIds(ids: ComposeSessionIds): string[] {
  const { conversationId, inPlaceMaterializeFromId: fromId, inPlaceMaterializedDraftId: draftId } = ids;
  return distinctIds(resolveComposerDraftStorageId(ids), conversationId, fromId, draftId);
}

export function collectComposerDraftStorageIds(ids: ComposeSessionIds): string[] {
  const { conversationId, inPlaceMaterializeFromId: fromId, inPlaceMaterializedDraftId: draftId } = ids;
  return distinctIds(resolveComposerDraftStorageId(ids), conversationId, draftId, fromId);
}

/** Whether the view only passes from a new chat's provisional id to the one that the server gave it. */
export function isOptimisticCreateRekey(previous: MaybeConversation, nextId: MaybeId): boolean {
  return isPendingOptimisticNewChat(previous) && distinctIds(previous?.id, nextId).length === 2;
}

/** Whether the view only passes from a surface to the draft that it was stored as. */
export function isInPlaceMaterializeRekey(
  fromId: MaybeId,
  previousId: MaybeId,
  nextId: MaybeId,
  draftId: MaybeId,
): boolean {
  return isSameId(fromId, previousId) && isSameId(draftId, nextId);
}
