import { COMPOSER_DRAFT_NEW_CHAT_KEY, saveComposerDraft } from '@/state/composerDrafts';
import { useAppStore } from '@/state/useAppStore';

// Only the chat screen loads a chat's text. Until it has (the app was started on another screen, or a link
// leads straight on), the store holds nothing or the former chat's text, and saving that would erase the real one.
// The screen empties the composer before it loads, so only a text that appears shows that it has.
let textBelongsToActiveChat = useAppStore.getState().draftMessage !== '';
useAppStore.subscribe((state, before) => {
  if (state.draftMessage && state.draftMessage !== before.draftMessage) textBelongsToActiveChat = true;
  else if (state.activeConversationId !== before.activeConversationId) textBelongsToActiveChat = false;
});

/** Saves the composer's text on the device, under the open chat. Rejects when the device can't store it. */
export async function persistCurrentComposerDraft(): Promise<void> {
  if (!textBelongsToActiveChat) return;
  const { activeConversationId, draftMessage } = useAppStore.getState();
  await saveComposerDraft(activeConversationId || COMPOSER_DRAFT_NEW_CHAT_KEY, draftMessage);
}
