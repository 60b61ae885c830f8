/** Whether a composer has to be parked at all. */
import type { Conversation, MaybeConversation } from '@/core/conversations/types';
import { hasDraftContent } from '@/core/drafts/draftContent';
import type { ComposerDraftSnapshot } from '@/core/drafts/types';
import type { MaybeId } from '@/library/drafts/compose/composeSessionIds';
import { shouldDeferDraftPersistenceForHydration } from '@/library/drafts/compose/hydrationGate';
import type { SessionDraftStore } from '@/library/drafts/sessionDrafts';
import { findDraftById, shouldDeferEagerMaterializeForPendingCreate, type MaybeConversations } from './draftDiscovery';
import { composerSnapshotMatchesStoredDraft, serializeDraftSnapshot } from './draftSnapshots';
import type { DraftTarget, ParkOptions } from './draftTargets';
import { isDraftPersistenceSuppressed } from './parkingHolds';

type SkipReason =
  | 'no_conversation'
  | 'has_messages'
  | 'pending_create'
  | 'hydration_pending'
  | 'empty_composer'
  | 'matches_stored';

type DraftPersistDecision = { persist: true } | { persist: false; reason: SkipReason };

const skip = (reason: SkipReason): DraftPersistDecision => ({ persist: false, reason });

const materializeKey = (draftId: string, snapshot: ComposerDraftSnapshot) =>
  `${draftId}:${serializeDraftSnapshot(snapshot)}`;

export function resolveMaterializeDedupeKey(
  target: DraftTarget,
  conversation: Conversation,
  snapshot: ComposerDraftSnapshot,
): { draftId: string; key: string } {
  const draftId = target.action === 'update' ? target.conversation.id : conversation.id;
  return { draftId, key: materializeKey(draftId, snapshot) };
}

/** The draft that an earlier park of this very snapshot produced. */
export function findExplicitParkCachedDraft(
  snapshot: ComposerDraftSnapshot,
  context?: {
    lastMaterializedDraftId?: MaybeId;
    lastMaterializedSnapshotKey?: string | null;
    conversations?: MaybeConversations;
  } | null,
): Conversation | null {
  const draftId = context?.lastMaterializedDraftId;
  if (!draftId || isDraftPersistenceSuppressed(draftId)) return null;
  const isSameContent = context.lastMaterializedSnapshotKey === materializeKey(draftId, snapshot);
  return isSameContent ? findDraftById(context.conversations, draftId) : null;
}

/** `store` is the session store in which the host mirrors the hydration gate, if it has one. */
export function shouldPersistComposerDraft(
  conversation: MaybeConversation,
  snapshot: ComposerDraftSnapshot,
  options?: ParkOptions | null,
  store?: SessionDraftStore,
): DraftPersistDecision {
  const { explicitPark, force } = options ?? {};
  if (!conversation) return skip('no_conversation');
  if (conversation.messages?.length) return skip('has_messages');
  if (shouldDeferEagerMaterializeForPendingCreate(conversation)) return skip('pending_create');
  if (shouldDeferDraftPersistenceForHydration({ conversation, explicitPark }, store)) return skip('hydration_pending');
  if (!hasDraftContent(snapshot)) return skip('empty_composer');
  if (explicitPark || force || !composerSnapshotMatchesStoredDraft(conversation, snapshot)) return { persist: true };
  return skip('matches_stored');
}
