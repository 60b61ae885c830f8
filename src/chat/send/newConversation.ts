import { createConversationShell } from '@/api/storage/conversations';
import { storeMediaTools } from '@/chat/choices/mediaTools';
import { updateEntry } from '@/chat/state/chatEntries';
import { cachedConversation, markIndexStale } from '@/chat/state/conversationCache';
import { screenState, showSendError } from '@/chat/state/screenState';
import { moveSendFlow } from '@/chat/state/sendFlows';
import { currentVisit } from '@/chat/state/visit';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';
import { flushDraftSettingsToConversation } from '@/state/chat-settings/persistChatSettings';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { takeNewChatDraft } from '@/state/drafts/newChatDraft';
import { moveOpenDraft } from '@/state/drafts/openDraft';
import { useAppStore } from '@/state/useAppStore';
import { rethrowAs } from './sendGuard';

/** Returns the conversation of the new chat's parked draft, else a new one. */
export async function materializeNewConversation(): Promise<string> {
  const create = async () => (await createConversationShell()).id;
  return (await takeNewChatDraft()) ?? create().catch(rethrowAs(translate('common.chat.turn.startFailed')));
}

/**
 * The new chat is that conversation from now on, with all that was chosen in it. It opens unless the user has gone
 * elsewhere meanwhile.
 */
export function becomeConversation(conversationId: string): void {
  const settings = useChatSettingsStore.getState().promoteDraftToConversation(conversationId);
  flushDraftSettingsToConversation(conversationId, settings).catch((error: unknown) =>
    showSendError(conversationId, failureText(error, translate('common.chat.turn.settingsSaveFailed'))),
  );
  // A conversation that is cached by now was a parked draft, which the chat list shows already.
  updateEntry(conversationId, { isUnlisted: !cachedConversation(conversationId) });
  markIndexStale();
  const { mediaGenerationToolsOverride } = screenState();
  if (mediaGenerationToolsOverride) {
    storeMediaTools(conversationId, mediaGenerationToolsOverride).catch((error: unknown) =>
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
