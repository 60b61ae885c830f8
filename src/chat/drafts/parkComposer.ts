import { cachedConversation } from '@/chat/state/conversationCache';
import { hasOutgoingMessage } from '@/chat/state/sendFlows';
import { chatKey, type Visit } from '@/chat/state/visit';
import { composerUploadsStore } from '@/composer/composerUploads';
import { composerMentionsStore } from '@/mentions/useComposerMentions';
import { composerChanged } from '@/state/drafts/openDraft';
import { parkDraft } from '@/state/drafts/parkedDrafts';

/**
 * Call it when the chat, or the app, is left and the composer is saved. Only the new chat and a parked draft are parked
 * on the server; of any other chat the device keeps the content.
 */
export function parkComposer({ conversationId }: Visit): void {
  // A message that is about to go out would pass for a draft.
  const mayBeDraft = cachedConversation(conversationId)?.messages.length === 0;
  if (conversationId && mayBeDraft && !hasOutgoingMessage(conversationId)) void parkDraft(conversationId);
  if (!hasOutgoingMessage(null)) void parkDraft(chatKey(null));
}

/** Files and mentions are saved as typed text is. Returns the function that stops it. */
export function watchAttachments(): () => void {
  const stops = [composerUploadsStore.subscribe(composerChanged), composerMentionsStore.subscribe(composerChanged)];
  return () => stops.forEach((stop) => stop());
}
