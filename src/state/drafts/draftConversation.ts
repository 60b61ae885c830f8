/** The conversation that a draft is parked in, and its changes. `key` names the chat whose draft it is. */
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { queueConversationWrite } from '@/api/storage/conversationWrites';
import { patchCachedConversation } from '@/api/storage/patchCachedConversation';
import type { Conversation } from '@/core/conversations/types';
import { clearDraftStateOnConversation } from '@/core/drafts/conversationDraftState';
import { deriveDraftTitle } from '@/core/drafts/deriveDraftTitle';
import { buildComposerDraftSnapshot, draftFingerprint } from '@/core/drafts/draftContent';
import { buildDraftPayload } from '@/core/drafts/draftPayload';
import { isCreatedWith, newestDraft, unparked, withVersion, type DeviceDraft } from '@/core/drafts/newestDraft';
import { clearDraftStateInStorageCore, parkDraftCore } from '@/core/drafts/parkDraftCore';
import { asRecord, asText } from '@/core/values/narrow';
import { logWarning } from '@/platform/log';
import { COMPOSER_DRAFT_NEW_CHAT_KEY as NEW_CHAT } from './composerDrafts';
import type { DraftPortal } from './draftPortal';
import { updateDraft } from './openDraft';

/** No list shows an empty conversation of this title, and opening a new chat deletes it. */
const UNUSED_TITLE = 'New Conversation';

/** A draft is called after its first line, unless the user has given it another title. */
function hasOwnTitle({ title, draft }: Conversation): boolean {
  return title !== UNUSED_TITLE && title !== deriveDraftTitle(asText(asRecord(draft)?.prompt_text));
}

function rethrow(error: unknown): never {
  throw error;
}

export async function findDraftConversation(
  key: string,
  draft: DeviceDraft,
  portal: DraftPortal,
): Promise<string | undefined> {
  if (key !== NEW_CHAT) return key;
  if (draft.parkedIn || draft.versions.length === 0) return draft.parkedIn;
  const rows = await portal.readIndex();
  // If the draft was opened in the list meanwhile, its conversation is no longer the new chat's.
  const found = (onDevice: DeviceDraft) => rows.find((row) => isCreatedWith(onDevice, row))?.id;
  const { parkedIn } = await updateDraft(key, (onDevice) => ({ ...onDevice, parkedIn: found(onDevice) }));
  return parkedIn;
}

/** Reads the conversation, undefined if it is gone, and brings to the device what is new there. */
export async function readDraftConversation(key: string, id: string, portal: DraftPortal) {
  const stored = await portal.read(id);
  const draft = await updateDraft(key, (onDevice) => {
    // A send, or the opening of that draft, may have taken it from the new chat meanwhile.
    const isTaken = key === NEW_CHAT && onDevice.parkedIn !== id;
    return isTaken ? onDevice : newestDraft(onDevice, stored);
  });
  return { stored, draft };
}

/** Stores the draft. Without a stored conversation, the new chat gets one. */
export async function storeDraft(
  key: string,
  draft: DeviceDraft,
  { transport }: DraftPortal,
  stored?: Conversation,
): Promise<void> {
  const snapshot = buildComposerDraftSnapshot(draft);
  const payload = buildDraftPayload(snapshot, (message) => logWarning('draftPayload', message));
  const version = payload.updated_at;
  await updateDraft(key, (onDevice) => ({ ...withVersion(onDevice, version), parked: undefined }));

  const title = stored && hasOwnTitle(stored) ? stored.title : deriveDraftTitle(payload.prompt_text);
  const conversation = { id: stored?.id ?? '', saved: Boolean(stored), creation_timestamp: version };
  const park = () => parkDraftCore({ transport }, conversation, snapshot, { payloadOverride: payload, title });
  if (stored) patchCachedConversation(stored.id, { draft: payload, title });
  const { id } = await (stored ? queueConversationWrite(stored.id, park) : park());
  await updateDraft(key, (onDevice) =>
    // If the version is gone, the chat has let go of this conversation meanwhile.
    onDevice.versions.includes(version)
      ? { ...onDevice, ...(!stored && { parkedIn: id }), parked: draftFingerprint(draft) }
      : onDevice,
  );
}

/** Makes `stored` an ordinary conversation, or if nothing was sent into it, an empty one that no list shows. */
export async function endDraft(
  key: string,
  { sentAs }: DeviceDraft,
  { transport }: DraftPortal,
  stored: Conversation,
): Promise<void> {
  const { id } = stored;
  const keptTitle = sentAs && hasOwnTitle(stored) ? stored.title : sentAs;
  const title = keptTitle ?? UNUSED_TITLE;
  await queueConversationWrite(id, () => clearDraftStateInStorageCore(transport, id, rethrow, title));
  if (sentAs) patchCachedConversation(id, { title });
  else queryClient.setQueryData(queryKeys.conversation(id), { ...clearDraftStateOnConversation(stored), title });

  // A read that began before this may still bring the old text, whose version must stay known.
  await updateDraft(key, (onDevice) =>
    key === NEW_CHAT ? unparked(onDevice) : { ...onDevice, parked: undefined, sentAs: undefined },
  );
}
