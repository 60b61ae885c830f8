import { createConversationShell } from '@/api/storage/conversations';
import { updateEntry } from '@/chat/state/chatEntries';
import { cachedConversation, markIndexStale } from '@/chat/state/conversationCache';
import { screenState, showSendError } from '@/chat/state/screenState';
import { moveSendFlow } from '@/chat/state/sendFlows';
import { chatKey, currentVisit } from '@/chat/state/visit';
import { takeNewChatDraft } from '@/state/drafts/newChatDraft';
import { moveOpenDraft } from '@/state/drafts/openDraft';
import type { ChatSettingsPatch } from '@/core/chat-settings/chatSettings';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';
import { flushDraftSettingsToConversation } from '@/state/chat-settings/persistChatSettings';
import { awaitsAccountMode, useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { useAppStore } from '@/state/useAppStore';
import { storeMediaTools } from '@/chat/choices/mediaTools';
import { rethrowAs } from './sendGuard';

/** Returns the conversation of the new chat's parked draft, else a new one. */
export async function materializeNewConversation(): Promise<string> {
  const create = async () => (await createConversationShell()).id;
  return (await takeNewChatDraft()) ?? create().catch(rethrowAs(translate('common.chat.turn.startFailed')));
}

type NewChatChoices = { settings: ChatSettingsPatch; mediaToolIds?: string[] };

/** Returns the choices that the new chat hands on to its conversation. Leaving it and entering it again resets them. */
export function newChatChoices(): NewChatChoices {
  const { encryptionMode, ...settings } = useChatSettingsStore.getState().get(chatKey(null));
  return {
    // A mode that is only the default must not pass for a choice, or the account's would never be applied.
    settings: awaitsAccountMode(chatKey(null)) ? settings : { ...settings, encryptionMode },
    mediaToolIds: screenState().mediaGenerationToolsOverride,
  };
}

/** The new chat is that conversation from now on. It opens unless the user has gone elsewhere meanwhile. */
export function becomeConversation(conversationId: string, { settings, mediaToolIds }: NewChatChoices): void {
  const store = useChatSettingsStore.getState();
  store.promoteDraftToConversation(conversationId);
  store.patch(conversationId, settings);
  flushDraftSettingsToConversation(conversationId, store.get(conversationId)).catch((error: unknown) =>
    showSendError(conversationId, failureText(error, translate('common.chat.turn.settingsSaveFailed'))),
  );
  // Only a parked draft has been read before, and has a title.
  updateEntry(conversationId, { isUnlisted: !cachedConversation(conversationId) });
  markIndexStale();
  if (mediaToolIds) {
    storeMediaTools(conversationId, mediaToolIds).catch((error: unknown) =>
      logWarning('ChatScreen', 'failed to persist staged media tools', error),
    );
  }

  const visit = currentVisit();
  const isNewChatOpen = visit?.conversationId === null;
  // The visit changes first, so that this doesn't count as a switch: it must neither park nor empty the composer.
  if (isNewChatOpen) {
    visit.conversationId = conversationId;
    moveOpenDraft(conversationId);
  }
  moveSendFlow(conversationId);
  if (isNewChatOpen) useAppStore.getState().setActiveConversationId(conversationId);
}
