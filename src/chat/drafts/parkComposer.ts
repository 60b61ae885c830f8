import { cachedConversation } from '@/chat/state/conversationCache';
import { hasOutgoingMessage } from '@/chat/state/sendFlows';
import { chatKey, type Visit } from '@/chat/state/visit';
import { composerUploadsStore } from '@/composer/composerUploads';
import { composerMentionsStore } from '@/mentions/useComposerMentions';
import { composerChanged } from '@/state/drafts/openDraft';
import { parkDraft } from '@/state/drafts/parkedDrafts';

/**
 * Call it when a chat's content is saved and the chat isn't written in. Only the new chat and a parked draft are parked
 * on the server; of any other chat the device keeps the content.
 */
export function parkChat(key: string): void {
  const mayBeDraft = !cachedConversation(key)?.messages.length;
  // A message that is about to go out would pass for a draft.
  if (mayBeDraft && !hasOutgoingMessage(key)) void parkDraft(key);
}

/** Call it when the chat, or the app, is left and the composer is saved. */
export function parkComposer({ conversationId }: Visit): void {
  if (conversationId) parkChat(conversationId);
  parkChat(chatKey(null));
}

/** Files and mentions are saved as typed text is. Returns the function that stops it. */
export function watchAttachments(): () => void {
  const stops = [composerUploadsStore.subscribe(composerChanged), composerMentionsStore.subscribe(composerChanged)];
  return () => stops.forEach((stop) => stop());
}
