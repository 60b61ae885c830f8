/** A message has left the composer long before the server has it. In between, its text must not get lost. */
import { dropEntry, entryOf, updateEntry, useChatEntries, type Turn } from '@/chat/state/chatEntries';
import { cachedConversation, forgetConversation } from '@/chat/state/conversationCache';
import { changeComposerText, composerText, currentVisit } from '@/chat/state/visit';
import { joinDraftTexts } from '@/core/chat-turn/composerTexts';
import type { ChatMessage } from '@/core/messages/types';
import { composerUploads } from '@/composer/composerUploads';
import { warnOfUnsavedText } from '@/state/persistCurrentComposerDraft';
import {
  changeComposerDraft,
  clearComposerDraft,
  clearComposerDraftIfSame,
  COMPOSER_DRAFT_NEW_CHAT_KEY as NEW_CHAT,
  isMeaningfulComposerDraft,
  loadComposerDraft,
  saveComposerDraft,
} from '@/state/composerDrafts';

let rescues: Promise<unknown> = Promise.resolve();

/** Before the entries may be lost. A text that the chat's composer has saved goes first. */
export function saveUnsentMessages(): void {
  for (const { unsent } of Object.values(useChatEntries.getState())) {
    if (!unsent) continue;
    const { draftStorageKey, userMessage } = unsent.args;
    const unlessTaken = (saved: string) => (isMeaningfulComposerDraft(saved) ? saved : userMessage.content);
    changeComposerDraft(draftStorageKey, unlessTaken).catch(warnOfUnsavedText);
  }
}

/** The server has taken the turn's message. */
export function forgetUnsentMessage({ conversationId, send }: Turn): void {
  if (!send) return;
  void clearComposerDraftIfSame(send.draftStorageKey, send.userMessage.content);
  if (entryOf(conversationId)?.unsent?.args === send) {
    updateEntry(conversationId, { unsent: undefined, isEmptyShell: false });
  }
}

/**
 * The chat goes on without the message that the server refused: it leaves the list and returns to the composer,
 * unless its `successor` says the same or is an edit of it.
 */
export function giveBackRefusedMessage(
  conversationId: string,
  successor?: { text: string; edited?: ChatMessage },
): void {
  const { unsent } = entryOf(conversationId) ?? {};
  if (!unsent?.error) return;
  const { nodeId, content, fileContents = [] } = unsent.args.userMessage;
  const messages = cachedConversation(conversationId)?.messages ?? unsent.args.nextMessages;
  updateEntry(conversationId, { unsent: undefined, messages: messages.filter((message) => message.nodeId !== nodeId) });
  void clearComposerDraftIfSame(unsent.args.draftStorageKey, content);
  if (successor?.text === content || successor?.edited?.nodeId === nodeId) return;

  const visit = currentVisit();
  if (visit?.conversationId === conversationId) {
    changeComposerText(joinDraftTexts(content, composerText()));
    composerUploads.restoreFromFileContents(fileContents, { keepAdded: true });
  } else {
    changeComposerDraft(conversationId, (saved) => joinDraftTexts(content, saved)).catch(warnOfUnsavedText);
  }
}

async function moveTextsToNewChat(shellId: string, message: string): Promise<void> {
  const [held, saved] = await Promise.all([loadComposerDraft(shellId), loadComposerDraft(NEW_CHAT)]);
  const visit = currentVisit();
  const isInComposer = visit?.conversationId === null && visit.text !== 'loading';
  const text = joinDraftTexts(message, held, isInComposer ? composerText() : saved);
  if (isInComposer) changeComposerText(text);
  await saveComposerDraft(NEW_CHAT, text);
  await clearComposerDraft(shellId);
}

/**
 * For a chat that isn't open. When its first message failed no list leads back to it: the new chat gets its texts.
 * At the end of the session a message that is still on its way counts as failed.
 */
export function rescueEmptyShell(conversationId: string, { isSessionOver = false } = {}): void {
  const { isEmptyShell, unsent } = entryOf(conversationId) ?? {};
  if (!isEmptyShell || !unsent || !(unsent.error || isSessionOver)) return;
  dropEntry(conversationId);
  forgetConversation(conversationId);
  rescues = rescues
    .then(() => moveTextsToNewChat(conversationId, unsent.args.userMessage.content))
    .catch(warnOfUnsavedText);
}

/** A chat's text on the device, unless it is only the saved copy of a message that the list still shows. */
export async function loadChatText(conversationId: string | null): Promise<string> {
  await rescues;
  const text = await loadComposerDraft(conversationId ?? NEW_CHAT);
  return text === entryOf(conversationId)?.unsent?.args.userMessage.content ? '' : text;
}
