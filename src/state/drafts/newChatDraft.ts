/**
 * The new chat parks into a conversation whose id the device remembers. It lets go of that draft when the draft is
 * opened in the list, which takes the text along, or when the first message is sent into it.
 */
import { readConversationAfresh } from '@/api/sharedQueries';
import type { Conversation } from '@/core/conversations/types';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';
import { withoutSentContent } from '@/core/drafts/draftChanges';
import { composerHasDraftContent, draftFingerprint } from '@/core/drafts/draftContent';
import { EMPTY_DRAFT, isCreatedWith, unparked, versionOf, type DeviceDraft } from '@/core/drafts/newestDraft';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { translate } from '@/i18n/translate';
import { COMPOSER_DRAFT_NEW_CHAT_KEY as NEW_CHAT, otherNewChats, withDrafts } from './composerDrafts';
import { moveDraft, updateDraft, warnOfUnsavedText } from './openDraft';
import { parkDraft } from './parkedDrafts';

/**
 * Moves the new chat's draft to the conversation that is being opened, if it is parked there. If the creation got no
 * answer, only the conversation's record tells. Moves the drafts of other tabs' new chats, too. Returns whether this
 * tab's draft went. Never fails.
 */
export async function openNewChatDraft(conversationId: string, stored?: Conversation): Promise<boolean> {
  const isItsDraft = (draft: DeviceDraft) =>
    draft.parkedIn === conversationId || (stored !== undefined && isCreatedWith(draft, stored));
  const moves = [NEW_CHAT, ...otherNewChats()].map((from) => moveDraft({ from, to: conversationId }, isItsDraft));
  return (await Promise.all(moves))[0] === true;
}

/** Returns the conversation that the new chat is parked in, unless another device has changed the draft there. */
export async function takeNewChatDraft(): Promise<string | undefined> {
  const { parkedIn: id } = await updateDraft(NEW_CHAT).catch(() => EMPTY_DRAFT);
  if (!id) return undefined;
  const stored = await readConversationAfresh(id).catch(() => undefined);
  return withDrafts(async ({ read, write }) => {
    const draft = await read(NEW_CHAT);
    const isKnown = draft.parkedIn === id && draft.versions.includes(versionOf(stored?.draft));
    if (!isParkedDraftConversation(stored) || !isKnown) return undefined;
    // A read of the conversation must not bring the sent text back.
    await write(id, { ...(await read(id)), versions: draft.versions });
    await write(NEW_CHAT, unparked(draft));
    return id;
  }).catch(() => undefined);
}

/**
 * Gives the new chat's content a conversation of its own in the list, unless it is the same as `nextText`. Rejects
 * when the portal can't store it.
 */
export async function setAsideNewChatDraft(nextText: string): Promise<void> {
  const draft = await updateDraft(NEW_CHAT);
  const isNext = draftFingerprint(draft) === draftFingerprint({ ...EMPTY_DRAFT, text: nextText });
  if (isNext || !composerHasDraftContent(draft)) return;
  if (!draft.parkedIn) await parkDraft(NEW_CHAT);
  const { parkedIn } = await updateDraft(NEW_CHAT);
  if (!parkedIn) throw new Error(translate('common.chat.composer.draftNotParked'));
  await openNewChatDraft(parkedIn);
  void parkDraft(parkedIn);
}

/** Removes a message that went out from the draft of the chat that it was written in. */
export async function takeOutOfDraft(key: string, sent: Partial<ComposerDraftInput> & { text: string }): Promise<void> {
  await updateDraft(key, (draft) => withoutSentContent(draft, sent)).catch(warnOfUnsavedText);
  if (key === NEW_CHAT) await parkDraft(key);
}
