/*
 * A parked draft is a stored conversation without messages that holds a composer's text, mentions and files. The
 * device's draft is the one that counts, and `parkDraft` makes the portal follow it:
 *
 * 1. It reads the stored draft, so that what another device has written there comes into this one's first.
 * 2. It notes the version that it is about to write. If the answer gets lost or the app ends, a later read then tells
 *    that the stored text is this device's own, and a creation is found in the index by its time.
 * 3. It stores the draft. If a message was sent into the conversation, or nothing is left of the draft, it ends the
 *    draft state instead.
 *
 * Whatever fails is tried again after a pause, and at once when the portal or the app comes back.
 */
import { createBackoff } from '@/api/createBackoff';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { createSerialQueue } from '@/api/serialQueue';
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';
import { deriveDraftTitle } from '@/core/drafts/deriveDraftTitle';
import { composerHasDraftContent } from '@/core/drafts/draftContent';
import { needsParking, unparked } from '@/core/drafts/newestDraft';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { logWarning } from '@/platform/log';
import { useAppStore } from '@/state/useAppStore';
import { COMPOSER_DRAFT_NEW_CHAT_KEY as NEW_CHAT } from './composerDrafts';
import { endDraft, findDraftConversation, readDraftConversation, storeDraft } from './draftConversation';
import { bindDraftPortal, type DraftPortal } from './draftPortal';
import { updateDraft, warnOfUnsavedText } from './openDraft';

const session = perSession(() => ({
  parks: createSerialQueue(),
  /** The chats whose parking has failed and is tried again after a pause. */
  waiting: new Set<string>(),
  pause: createBackoff(sessionSignal()),
}));

async function park(key: string, portal: DraftPortal): Promise<void> {
  const onDevice = await updateDraft(key);
  if (!needsParking(onDevice)) return;
  const id = await findDraftConversation(key, onDevice, portal);
  const { stored, draft } = id ? await readDraftConversation(key, id, portal) : { draft: onDevice };
  if (!needsParking(draft)) return;

  const parked = isParkedDraftConversation(stored) ? stored : undefined;
  if (stored && draft.sentAs) await endDraft(key, draft, portal, stored);
  else if (!composerHasDraftContent(draft)) {
    // An emptied draft that is still open may be written anew.
    if (parked && useAppStore.getState().activeConversationId !== id) await endDraft(key, draft, portal, parked);
    else if (key === NEW_CHAT) await updateDraft(key, unparked);
  } else if (parked || key === NEW_CHAT) await storeDraft(key, draft, portal, parked);
  void queryClient.invalidateQueries({ queryKey: queryKeys.conversations });
}

/** Brings a chat's draft to the portal. Never fails, but goes on trying. */
export async function parkDraft(key: string): Promise<void> {
  const { parks, waiting, pause } = session();
  const sessionEnded = sessionSignal();
  const portal = bindDraftPortal();
  try {
    await parks.run(key, () => browserTabs.exclusively(`draft.${key}`, () => park(key, portal)));
  } catch (error) {
    logWarning('parkDraft', 'failed to park a draft', error);
    if (sessionEnded.aborted || waiting.has(key)) return;
    waiting.add(key);
    void pause({ hasFailed: true }).then(() => {
      waiting.delete(key);
      if (!sessionEnded.aborted) void parkDraft(key);
    });
  }
}

/** A message goes into a conversation. If that was a parked draft, it is an ordinary one from now on. */
export async function clearParkedDraftState(conversationId: string, message: string): Promise<void> {
  const draft = await updateDraft(conversationId, (onDevice) =>
    onDevice.versions.length > 0 ? { ...onDevice, sentAs: deriveDraftTitle(message) } : onDevice,
  ).catch(warnOfUnsavedText);
  if (draft?.sentAs) await parkDraft(conversationId);
}

/** Brings to the new chat what another device has written into its draft. Rejects when that can't be read. */
export async function readNewChatDraft(): Promise<void> {
  const portal = bindDraftPortal();
  const { parkedIn } = await updateDraft(NEW_CHAT);
  if (parkedIn) await readDraftConversation(NEW_CHAT, parkedIn, portal);
}
