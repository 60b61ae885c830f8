import type { ChatMessage } from '@/core/messages/types';
import { asText } from '@/core/values/narrow';

/** The opening tag of the field-encryption envelope. */
export const PBKDF2_CONTENT_MARKER = '<PBKDF2>';

export type EncryptionContentFlags = {
  hasEncryptedTitle: boolean;
  hasEncryptedMessages: boolean;
  hasEncryptedContent: boolean;
  /** Content is encrypted although the conversation says that it isn't. */
  encryptionFlagMismatch: boolean;
};

function holdsMarker(text: unknown): boolean {
  return asText(text)?.includes(PBKDF2_CONTENT_MARKER) ?? false;
}

export function countEncryptedMessages(messages?: readonly ChatMessage[] | null): number {
  return (messages ?? []).filter((message) => holdsMarker(message.content)).length;
}

export function deriveEncryptionContentFlags(conversation: {
  title?: string;
  messages?: readonly ChatMessage[];
  encryption?: boolean;
}): EncryptionContentFlags {
  const hasEncryptedTitle = holdsMarker(conversation.title);
  const hasEncryptedMessages = countEncryptedMessages(conversation.messages) > 0;
  const hasEncryptedContent = hasEncryptedTitle || hasEncryptedMessages;
  return {
    hasEncryptedTitle,
    hasEncryptedMessages,
    hasEncryptedContent,
    encryptionFlagMismatch: hasEncryptedContent && conversation.encryption === false,
  };
}
