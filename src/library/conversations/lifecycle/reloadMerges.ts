import type { Conversation } from '@/core/conversations/types';
import type { ConversationBranchFields } from '@/core/dialog/types';
import type { ModelEntry } from '@/core/models/types';
import { finiteNumber } from '@/core/values/narrow';

/** A background read never takes messages away: its messages count only when there are more of them. */
export function mergeRevalidatedConversationSelection(
  current: Conversation,
  revalidated: Conversation,
  fresh: Partial<Conversation>,
): Conversation {
  const merged: Conversation = {
    ...current,
    messagesLoaded: true,
    folderId: fresh.folderId ?? null,
    metadata: { ...current.metadata, ...fresh.metadata },
    retention: fresh.retention ?? current.retention,
    draft: current.draft ?? revalidated.draft,
  };
  if (revalidated.messages.length <= current.messages.length) return merged;
  return {
    ...merged,
    messages: revalidated.messages,
    hasMoreMessages: revalidated.hasMoreMessages,
    loadedMessages: Math.max(current.loadedMessages ?? 0, revalidated.loadedMessages ?? 0),
    totalMessages: Math.max(current.totalMessages ?? 0, revalidated.totalMessages ?? 0),
  };
}

/** A field that neither record has stays absent, so the result can be laid over a conversation. */
export function mergeIndexConversationBranchFields(
  first?: ConversationBranchFields | null,
  second?: ConversationBranchFields | null,
): ConversationBranchFields {
  const activeDialogIndex = finiteNumber(first?.activeDialogIndex) ?? finiteNumber(second?.activeDialogIndex);
  const dialogBranchMetadata = first?.dialogBranchMetadata ?? second?.dialogBranchMetadata;
  return {
    ...(activeDialogIndex !== undefined && { activeDialogIndex }),
    ...(dialogBranchMetadata && { dialogBranchMetadata }),
  };
}

/** The conversation keeps its place in the list, or comes first when it had none. */
export function mergeReloadedConversationIntoList(
  list: readonly Conversation[],
  reloaded: Conversation,
  idsToDrop: readonly (string | null | undefined)[] = [],
): Conversation[] {
  const dropped = new Set(idsToDrop.filter((id) => id && id !== reloaded.id));
  const merged = list.filter(({ id }) => !dropped.has(id)).map((row) => (row.id === reloaded.id ? reloaded : row));
  return merged.includes(reloaded) ? merged : [reloaded, ...merged];
}

/** A stored record that the lookup doesn't know is still a model; a bare id or name isn't. */
export function resolveEffectiveLoadedModel<Stored extends Partial<ModelEntry>>(input: {
  loadedModel?: Stored | string | null;
  defaultModel: ModelEntry;
  resolveById: (idOrName: string) => ModelEntry | null | undefined;
}): ModelEntry | Stored {
  const { loadedModel, defaultModel, resolveById } = input;
  if (!loadedModel) return defaultModel;
  if (typeof loadedModel === 'string') return resolveById(loadedModel) ?? defaultModel;
  const idOrName = loadedModel.id || loadedModel.name;
  return idOrName ? (resolveById(idOrName) ?? loadedModel) : defaultModel;
}
