import { hasPersistedBackendRecord, isDraftConversation } from '@/core/conversations/lifecycle/persistence';
import type { Conversation, ConversationMetadata } from '@/core/conversations/types';
import { isPreCreateDraftConversation } from '@/library/conversations/lifecycle/conversationKinds';
import { uniqueBy } from '@/library/values/uniqueBy';
import { isRecentlyCreatedPersistedConversation, isStreamingLocally, type LocalActivity } from './localActivity';

type DraftReconcileOptions = LocalActivity & {
  /** The local chat that was just stored as the draft `inPlaceMaterializedDraftId`. */
  inPlaceMaterializeFromId?: string | null;
  inPlaceMaterializedDraftId?: string | null;
};

export function shouldPreserveLocalDraftMissingFromMergedIndex(
  conversation: Partial<Conversation>,
  activity: LocalActivity = {},
): boolean {
  if (!isDraftConversation(conversation)) return false;
  return (
    isStreamingLocally(conversation, activity) || isRecentlyCreatedPersistedConversation(conversation, activity.nowMs)
  );
}

export function shouldPreserveConversationMissingFromMergedIndex(
  conversation: Conversation,
  activity: LocalActivity & { selectedConversationId?: string | null } = {},
): boolean {
  if (isStreamingLocally(conversation, activity)) return true;
  if (isDraftConversation(conversation)) return shouldPreserveLocalDraftMissingFromMergedIndex(conversation, activity);
  return conversation.id === activity.selectedConversationId && hasPersistedBackendRecord(conversation);
}

export function excludeConversationIds<Row extends { id: string }>(list: Row[], ids: ReadonlySet<string>): Row[] {
  return ids.size === 0 ? list : list.filter(({ id }) => !ids.has(id));
}

export function dedupeConversationListById<Row extends { id: string }>(list: readonly Row[]): Row[] {
  return uniqueBy(list, ({ id }) => id);
}

/** The index decides what is a draft, except that a conversation with messages never is one. */
export function applyServerDraftMetadataFromIndex(
  indexMetadata: ConversationMetadata | null | undefined,
  metadata: ConversationMetadata | null | undefined,
  { hasLocalMessages }: { hasLocalMessages?: boolean } = {},
): ConversationMetadata | undefined {
  if (!metadata) return undefined;
  const { is_draft: _isDraft, ...others } = metadata;
  return indexMetadata?.is_draft === true && !hasLocalMessages ? { ...others, is_draft: true } : others;
}

function withoutDraftTreatment(conversation: Conversation): Conversation {
  const { draft, ...others } = conversation;
  if (!draft && !isDraftConversation(conversation)) return conversation;
  return { ...others, metadata: applyServerDraftMetadataFromIndex(undefined, conversation.metadata) };
}

/** The index decides which rows are drafts. A draft that it lacks goes, unless it was just stored or streams here. */
export function reconcileSidebarDraftsWithBackendIndex(
  conversations: readonly Conversation[],
  indexIds: ReadonlySet<string>,
  indexDraftIds: ReadonlySet<string>,
  options: DraftReconcileOptions = {},
): Conversation[] {
  const { inPlaceMaterializeFromId: sourceId, inPlaceMaterializedDraftId: draftId } = options;
  const kept = conversations
    .map((row) => (indexIds.has(row.id) && !indexDraftIds.has(row.id) ? withoutDraftTreatment(row) : row))
    .filter(
      (row) =>
        !isDraftConversation(row) ||
        indexDraftIds.has(row.id) ||
        row.id === draftId ||
        shouldPreserveLocalDraftMissingFromMergedIndex(row, options),
    );

  const isMaterialized = kept.some(({ id }) => id === draftId);
  const isReplacedByDraft = (row: Conversation) =>
    isMaterialized && row.id === sourceId && isPreCreateDraftConversation(row);
  return dedupeConversationListById(kept.filter((row) => !isReplacedByDraft(row)));
}

/** An empty index beside stored conversations is more likely a failed read than the truth. */
export function shouldSkipSidebarReplaceWithEmptyIndex(
  indexCount: number,
  local: readonly Partial<Conversation>[],
): boolean {
  return indexCount <= 0 && local.some(hasPersistedBackendRecord);
}

export function shouldSkipBootstrapRevalidation(indexCount: number, local: readonly Partial<Conversation>[]): boolean {
  return indexCount === 0 && local.some(hasPersistedBackendRecord);
}
