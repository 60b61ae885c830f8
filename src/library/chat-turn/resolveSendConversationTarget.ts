import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';

export type SendConversationTarget = {
  conversationId: string | null;
  /** The send must first create the conversation. */
  materializeOnCommit: boolean;
  settingsKey: string;
  /** The text draft to clear after the send. */
  draftStorageKey: string;
};

export function resolveSendConversationTarget(activeConversationId: string | null | undefined): SendConversationTarget {
  const conversationId = activeConversationId || null;
  const key = conversationId ?? CHAT_SETTINGS_DRAFT_KEY;
  return { conversationId, materializeOnCommit: conversationId === null, settingsKey: key, draftStorageKey: key };
}
