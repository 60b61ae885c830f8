/*
 * A parked draft is a stored conversation without messages that holds a composer's text, mentions and files.
 *
 * The new chat's first park creates one and remembers its id on the device; later parks update it. Opening that
 * draft or sending from the new chat forgets the id, and a send makes the draft an ordinary conversation.
 *
 * No caller awaits a park, and leaving the app asks for two at once. So the new chat's parks run one after
 * another, each reading the id when its turn comes, and all writes to one draft run in the order they were
 * asked for. If the app ends between the creation and the remembering, the draft stays in the list by itself.
 */
import { isNotFound } from '@/api/client/ApiError';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { sessionSignal } from '@/api/session/sessionSignal';
import { queueConversationWrite } from '@/api/storage/conversationWrites';
import { patchCachedConversation } from '@/api/storage/patchCachedConversation';
import { bindDraftTransport, failedParks, lastParked, newChatParks } from './draftWrites';
import type { Conversation } from '@/core/conversations/types';
import { deriveDraftTitle } from '@/core/drafts/deriveDraftTitle';
import { buildComposerDraftSnapshot } from '@/core/drafts/draftContent';
import { buildDraftPayload } from '@/core/drafts/draftPayload';
import { clearDraftStateInStorageCore, parkDraftCore } from '@/core/drafts/parkDraftCore';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { logWarning } from '@/platform/log';
import { clearComposerDraftIfSame, COMPOSER_DRAFT_NEW_CHAT_KEY } from './composerDrafts';
import { loadParkedNewChatDraftId, saveParkedNewChatDraftId } from './parkedNewChatDraftId';

function prepareDraft(key: string, input: ComposerDraftInput) {
  const snapshot = buildComposerDraftSnapshot(input);
  const draft = buildDraftPayload(snapshot, (message) => logWarning('draftPayload', message));
  lastParked.set(key, draft);
  failedParks.delete(key);
  function noteFailure(error: unknown): never {
    failedParks.add(key);
    throw error;
  }
  return { snapshot, draft, noteFailure };
}

function refreshChatList(): void {
  void queryClient.invalidateQueries({ queryKey: queryKeys.conversations });
}

/** Returns the draft's conversation id, and marks the chat list stale. A draft that is gone is created again. */
export function parkNewChatComposerDraft(input: ComposerDraftInput): Promise<string> {
  const { snapshot, draft, noteFailure } = prepareDraft(COMPOSER_DRAFT_NEW_CHAT_KEY, input);
  const dependencies = { transport: bindDraftTransport(), isPatchNotFoundError: isNotFound };
  const sessionEnded = sessionSignal();

  return newChatParks
    .run(COMPOSER_DRAFT_NEW_CHAT_KEY, async () => {
      const rememberedId = await loadParkedNewChatDraftId();
      const conversation = { id: rememberedId ?? '', saved: rememberedId !== null };
      const park = () => parkDraftCore(dependencies, conversation, snapshot, { payloadOverride: draft });
      const { id } = await (rememberedId ? queueConversationWrite(rememberedId, park) : park());
      // After an update the id is either still remembered or was forgotten meanwhile, on purpose.
      if (id !== rememberedId && !sessionEnded.aborted) await saveParkedNewChatDraftId(id);
      refreshChatList();
      return id;
    })
    .catch(noteFailure);
}

/** Updates an open draft, in the cache at once. One that was deleted meanwhile is not created again. */
export async function parkExistingDraftConversation(
  conversation: Conversation,
  input: ComposerDraftInput,
): Promise<void> {
  const { id } = conversation;
  const { snapshot, draft, noteFailure } = prepareDraft(id, input);
  const title = deriveDraftTitle(draft.prompt_text);
  patchCachedConversation(id, { draft, title });

  const dependencies = { transport: bindDraftTransport() };
  const stored = { ...conversation, saved: true, hasPersistedRecord: true };
  await queueConversationWrite(id, () =>
    parkDraftCore(dependencies, stored, snapshot, { payloadOverride: draft, title }),
  ).catch(noteFailure);
  refreshChatList();
  // A text on the device wins when the draft is opened, so it must not stay there and grow old.
  await clearComposerDraftIfSame(id, input.text);
}

/** Makes an ordinary conversation of a draft, after the parks that were asked for before. Never fails. */
export function clearParkedDraftState(conversationId: string): Promise<void> {
  const transport = bindDraftTransport();
  const warn = (error: unknown) => logWarning('draftSync', 'failed to clear parked draft state', error);
  lastParked.delete(conversationId);
  const clear = () => clearDraftStateInStorageCore(transport, conversationId, warn);
  return queueConversationWrite(conversationId, clear).catch(warn);
}
