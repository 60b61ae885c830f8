import { useLayoutEffect } from 'react';
import { useSettings } from '@/api/sharedQueries';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import type { Conversation } from '@/core/conversations/types';
import { chatViewFromSimplifiedChatView, orvaneModeToEncryptionMode } from '@/core/settings/chatModes';
import type { ChatSettings } from '@/core/settings/types';
import { useChatSettings, useChatSettingsStore } from './useChatSettingsStore';

/**
 * Keeps the store in step with the open chat (`conversationId` null: the new chat) and gives its settings.
 * For the chat screen alone, since entering the new chat resets its settings; others use `useChatSettings`.
 */
export function useOpenChatSettings(
  conversationId: string | null,
  conversation: Conversation | null | undefined,
): ChatSettings {
  const account = useSettings().data;
  const orvaneMode = account?.orvaneMode;
  const simplifiedChatView = typeof account?.simplifiedChatView === 'boolean' ? account.simplifiedChatView : undefined;
  const record = conversation?.id === conversationId ? conversation : undefined;
  const isNewChat = !conversationId;

  // Layout effects, so that a chat's first frame is already drawn in its own chat view.
  useLayoutEffect(() => {
    if (!conversationId) return;
    const { byKey, hydrate } = useChatSettingsStore.getState();
    // Without a record hydration gives defaults, which must not replace what a new chat has just handed over.
    if (record || !byKey[conversationId]) hydrate(conversationId, record, orvaneMode, simplifiedChatView);
  }, [conversationId, record, orvaneMode, simplifiedChatView]);

  // Three effects: the new chat's own cards change the two account values, and must not undo its other choices.
  useLayoutEffect(() => {
    if (isNewChat) useChatSettingsStore.getState().reset(CHAT_SETTINGS_DRAFT_KEY);
  }, [isNewChat]);

  useLayoutEffect(() => {
    if (!isNewChat || !orvaneMode) return;
    useChatSettingsStore
      .getState()
      .patch(CHAT_SETTINGS_DRAFT_KEY, { encryptionMode: orvaneModeToEncryptionMode(orvaneMode) });
  }, [isNewChat, orvaneMode]);

  useLayoutEffect(() => {
    if (!isNewChat || simplifiedChatView === undefined) return;
    useChatSettingsStore
      .getState()
      .patch(CHAT_SETTINGS_DRAFT_KEY, { chatView: chatViewFromSimplifiedChatView(simplifiedChatView) });
  }, [isNewChat, simplifiedChatView]);

  return useChatSettings(conversationId || CHAT_SETTINGS_DRAFT_KEY);
}
