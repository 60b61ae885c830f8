import { createConversationShell, fetchConversation } from '@/api/storage/conversations';
import { updateEntry } from '@/chat/state/chatEntries';
import { markIndexStale } from '@/chat/state/conversationCache';
import { showSendError } from '@/chat/state/screenState';
import { currentVisit } from '@/chat/state/visit';
import { clearParkedDraftState } from '@/composer/parkedDrafts';
import { loadParkedNewChatDraftId, saveParkedNewChatDraftId } from '@/composer/parkedNewChatDraftId';
import { materializeNewChatConversation } from '@/core/sending/materializeNewChatConversation';
import type { ChatSettings } from '@/core/settings/types';
import { errorMessage } from '@/core/values/errors';
import { translate } from '@/i18n/translate';
import { flushDraftSettingsToConversation } from '@/state/chat-settings/persistChatSettings';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { useAppStore } from '@/state/useAppStore';
import { rethrowAs } from './sendGuard';

/** The new chat's parked draft while that is still one, else an empty conversation. */
export function materializeNewConversation(): Promise<string> {
  return materializeNewChatConversation({
    loadParkedNewChatDraftId,
    saveParkedNewChatDraftId,
    fetchConversation,
    createConversationShell,
    clearParkedDraftState,
  }).catch(rethrowAs(translate('added.chat.startFailed')));
}

/**
 * The new chat is that conversation from now on. It opens unless the user has gone elsewhere meanwhile.
 * `settingsAtTap` are for a new chat that was left and entered again, which has reset its settings.
 */
export function becomeConversation(conversationId: string, settingsAtTap?: ChatSettings): void {
  const store = useChatSettingsStore.getState();
  store.promoteDraftToConversation(conversationId);
  if (settingsAtTap) store.patch(conversationId, settingsAtTap);
  flushDraftSettingsToConversation(conversationId, store.get(conversationId)).catch((error: unknown) =>
    showSendError(conversationId, errorMessage(error, translate('added.chat.settingsSaveFailed'))),
  );
  updateEntry(conversationId, { isEmptyShell: true });
  markIndexStale();

  const visit = currentVisit();
  if (visit?.conversationId !== null) return;
  // The visit first: this is no switch, and must neither park nor empty the composer.
  Object.assign(visit, { conversationId, parkedDraft: 'restored' });
  useAppStore.getState().setActiveConversationId(conversationId);
}
