import { MOBILE_NIL_FOLDER_ID } from '@/core/conversations/folderIds';
import { hasPersistedBackendRecord } from '@/core/conversations/lifecycle/persistence';
import type { Conversation } from '@/core/conversations/types';
import { asRecord, asText, type UnknownRecord } from '@/core/values/narrow';
import { applyDraftStateToConversation } from './conversationDraftState';
import { deriveDraftTitle } from './deriveDraftTitle';
import { buildDraftPayload } from './draftPayload';
import type { ComposerDraftSnapshot, DraftPayload } from './types';

export type ParkedDraftTransport = {
  post: (path: string, body: UnknownRecord) => Promise<{ data: unknown }>;
  patch: (path: string, body: UnknownRecord) => Promise<unknown>;
};

type LogLine = (message: string, detail: UnknownRecord) => void;

export type ParkDraftDependencies = {
  transport: ParkedDraftTransport;
  log?: LogLine & { warn: LogLine };
  /** True for a conversation that was just deleted, and must not come back. */
  isDraftPersistenceSuppressed?: (conversationId: string) => boolean;
  /** True when a failed update means that the stored conversation is gone. */
  isPatchNotFoundError?: (error: unknown) => boolean;
  now?: () => string;
};

export type ParkDraftOptions = {
  payloadOverride?: DraftPayload;
  title?: string;
  _retryingAfterPatchNotFound?: boolean;
};

/** A new chat has no more than an empty id. */
export type ParkableConversation = Partial<Conversation> & { id: string; smartPasteEnabled?: boolean };

/** @alias */
export const NIL_FOLDER_UUID = MOBILE_NIL_FOLDER_ID;

const DIALOGS_PATH = '/api/storage?type=dialog';
const dialogPath = (id: string) => `${DIALOGS_PATH}&id=${encodeURIComponent(id)}`;

export function shouldPostNewParkedDraft(conversation: Partial<Conversation>): boolean {
  return !hasPersistedBackendRecord(conversation);
}

export function isDraftPatchNotFoundErrorDefault(error: unknown): boolean {
  return asRecord(asRecord(error)?.response)?.status === 404;
}

export function buildParkedDraftCreateBody(
  conversation: ParkableConversation,
  draft: DraftPayload,
  title: string,
  timestamp: string,
): UnknownRecord {
  const { model, prompt, memoryMode, smartPasteEnabled, plugins } = conversation;
  return {
    owner: conversation.owner ?? '',
    dialogFolder: conversation.folderId || NIL_FOLDER_UUID,
    title,
    last_modified_timestamp: timestamp,
    creation_timestamp: conversation.creation_timestamp || timestamp,
    dialog: [],
    metadata: { source: conversation.metadata?.source ?? 'user', llm_state: 'created', is_draft: true },
    draft,
    ...(model && { selectedModel: { id: model.id, name: model.name } }),
    ...(prompt && { selectedPrompt: prompt }),
    ...(memoryMode && { memoryMode }),
    ...(typeof smartPasteEnabled === 'boolean' && { smartPasteEnabled }),
    ...(plugins?.length ? { plugins } : {}),
  };
}

/** Stores a composer's content as a draft conversation, and returns that conversation under its stored id. */
export async function parkDraftCore<Chat extends ParkableConversation>(
  dependencies: ParkDraftDependencies,
  conversation: Chat,
  snapshot: ComposerDraftSnapshot,
  options: ParkDraftOptions = {},
): Promise<Chat> {
  const { transport, log, isDraftPersistenceSuppressed, now } = dependencies;
  const { isPatchNotFoundError = isDraftPatchNotFoundErrorDefault } = dependencies;
  const conversationId = conversation.id;
  if (isDraftPersistenceSuppressed?.(conversationId)) {
    log?.warn('parkDraft suppressed for recently deleted conversation', { conversationId });
    throw new Error('Draft persistence suppressed after delete');
  }

  const draft =
    options.payloadOverride ?? buildDraftPayload(snapshot, (message) => log?.warn(message, { conversationId }));
  const title = options.title ?? deriveDraftTitle(draft.prompt_text);
  const timestamp = now?.() ?? new Date().toISOString();
  const summary = { title, promptLen: draft.prompt_text.length, fileCount: draft.file_contents?.length ?? 0 };
  const parked = applyDraftStateToConversation({ ...conversation, last_modified_timestamp: timestamp }, draft, title);

  if (shouldPostNewParkedDraft(conversation)) {
    log?.('parkDraft POST (pre-create)', { virtualId: conversationId, ...summary });
    const answer = await transport.post(
      DIALOGS_PATH,
      buildParkedDraftCreateBody(conversation, draft, title, timestamp),
    );
    const id = asText(asRecord(answer.data)?.id);
    if (!id) throw new Error('Server did not return an ID for the parked draft');
    log?.('parkDraft POST success', { virtualId: conversationId, persistedId: id, title });
    return { ...parked, id, creation_timestamp: conversation.creation_timestamp || timestamp };
  }

  try {
    log?.('parkDraft PATCH (existing row)', { conversationId, ...summary });
    await transport.patch(dialogPath(conversationId), { title, metadata: { is_draft: true }, draft });
    log?.('parkDraft PATCH success', { conversationId, title });
    return parked;
  } catch (error) {
    if (options._retryingAfterPatchNotFound || !isPatchNotFoundError(error)) throw error;
    if (isDraftPersistenceSuppressed?.(conversationId)) {
      log?.warn('parkDraft PATCH 404 after delete; not recreating via POST', { conversationId });
      throw error;
    }
    log?.warn('parkDraft PATCH 404; falling back to POST', { conversationId });
    const unstored = { ...conversation, saved: false, hasPersistedRecord: false };
    const retry = { payloadOverride: draft, title, _retryingAfterPatchNotFound: true };
    return parkDraftCore(dependencies, unstored, snapshot, retry);
  }
}

/** Makes an ordinary conversation of a stored draft. Rejects only if `onError` throws. */
export async function clearDraftStateInStorageCore(
  transport: ParkedDraftTransport,
  conversationId: string,
  onError?: (error: unknown) => void,
  title?: string,
): Promise<void> {
  if (!conversationId) return;
  try {
    await transport.patch(dialogPath(conversationId), {
      ...(title && { title }),
      metadata: { is_draft: false },
      draft: null,
    });
  } catch (error) {
    onError?.(error);
  }
}
