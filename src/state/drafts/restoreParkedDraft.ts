/**
 * These functions read what a parked draft puts back into the composer. The caller checks that its chat is still
 * the open one.
 */
import { isNotFound } from '@/api/client/ApiError';
import { fetchConversation } from '@/api/storage/conversations';
import { lastParked, newChatParks } from './draftWrites';
import type { Conversation } from '@/core/conversations/types';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';
import { fileContentsFromDraftPayload } from '@/core/drafts/draftFiles';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { mentionStateFromDraft } from '@/core/mentions/composerMentions';
import { parseTime } from '@/core/time/parseTime';
import { asRecord, asText } from '@/core/values/narrow';
import {
  clearComposerDraftIfSame,
  COMPOSER_DRAFT_NEW_CHAT_KEY,
  isMeaningfulComposerDraft,
  loadComposerDraft,
} from './composerDrafts';
import { loadParkedNewChatDraftId, saveParkedNewChatDraftId } from './parkedNewChatDraftId';

const updatedAt = (payload: unknown) => parseTime(asText(asRecord(payload)?.updated_at)) ?? 0;

function readNewestDraft(stored: unknown, parkedFromHere: unknown): ComposerDraftInput {
  const payload = parkedFromHere && updatedAt(parkedFromHere) >= updatedAt(stored) ? parkedFromHere : stored;
  const { prompt_text: promptText, mentions } = asRecord(payload) ?? {};
  return { ...mentionStateFromDraft({ promptText, mentions }), fileContents: fileContentsFromDraftPayload(payload) };
}

/**
 * Returns the content of a parked draft that is being opened: its mentions and files, and the text on
 * the device or else its own.
 * When it is the new chat's draft, the new chat lets go of it, and of its copy of the text. Never fails.
 */
export async function openParkedDraft({ id, draft }: Conversation): Promise<ComposerDraftInput> {
  const wasNewChat = (await loadParkedNewChatDraftId()) === id;
  const parkedFromHere = lastParked.get(wasNewChat ? COMPOSER_DRAFT_NEW_CHAT_KEY : id);
  if (wasNewChat) void saveParkedNewChatDraftId(null);

  const content = readNewestDraft(draft, parkedFromHere);
  const deviceText = await loadComposerDraft(id);
  const text = isMeaningfulComposerDraft(deviceText) ? deviceText : content.text;
  if (wasNewChat) void clearComposerDraftIfSame(COMPOSER_DRAFT_NEW_CHAT_KEY, text);
  return { ...content, text };
}

/**
 * Waits for the new chat's parks under way, then returns the content of its draft,
 * or null when it has none. Don't park the new chat before this is done: the files would be erased.
 * A draft that is gone, or is no draft any more, is forgotten. Any other failure of the read rejects.
 */
export async function recallNewChatDraft(): Promise<ComposerDraftInput | null> {
  await newChatParks.settled(COMPOSER_DRAFT_NEW_CHAT_KEY);
  const id = await loadParkedNewChatDraftId();
  if (!id) return null;

  const stored = await fetchConversation(id).catch((error: unknown) => {
    if (!isNotFound(error)) throw error;
    return undefined;
  });
  // A send, or the opening of that draft, has taken it meanwhile.
  if ((await loadParkedNewChatDraftId()) !== id) return null;
  if (isParkedDraftConversation(stored)) {
    return readNewestDraft(stored?.draft, lastParked.get(COMPOSER_DRAFT_NEW_CHAT_KEY));
  }
  await saveParkedNewChatDraftId(null);
  return null;
}
