/*
 * The one save of the composer's text. It runs a moment after typing pauses, and at once when the chat or the app is
 * left. It writes only a text that was changed here, so a composer that is idle or still loading erases nothing,
 * neither the chat's stored text nor what another browser tab has saved since.
 */
import { logWarning } from '@/platform/log';
import { COMPOSER_DRAFT_NEW_CHAT_KEY, saveComposerDraft } from './composerDrafts';
import { useAppStore } from '@/state/useAppStore';

const TYPING_PAUSE_MS = 600;

let unsaved: { key: string; text: string } | undefined;
let pauseTimer: ReturnType<typeof setTimeout> | undefined;

const openChatKey = () => useAppStore.getState().activeConversationId || COMPOSER_DRAFT_NEW_CHAT_KEY;

/** Records the text that the device should keep for the open chat. */
export function composerTextChanged(text: string): void {
  unsaved = { key: openChatKey(), text };
  clearTimeout(pauseTimer);
  pauseTimer = setTimeout(saveComposerText, TYPING_PAUSE_MS);
}

/** Rejects when the device can't store the text, which then stays due for the next save. */
export async function persistCurrentComposerDraft(): Promise<void> {
  const saving = unsaved;
  if (!saving) return;
  unsaved = undefined;
  clearTimeout(pauseTimer);
  try {
    await saveComposerDraft(saving.key, saving.text);
  } catch (error) {
    if (saving.key === openChatKey()) unsaved ??= saving;
    throw error;
  }
}

export function warnOfUnsavedText(error: unknown): void {
  logWarning('ChatScreen', 'failed to save the composer text', error);
}

/** The same save for a caller that can't wait for it: a failure only logs. */
export function saveComposerText(): void {
  persistCurrentComposerDraft().catch(warnOfUnsavedText);
}
