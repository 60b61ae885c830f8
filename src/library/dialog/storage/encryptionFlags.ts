import { FIELD_ENCRYPTION_OPEN_TAG } from '@/core/encryption/fieldEnvelope';
import type { ChatMessage } from '@/core/messages/types';
import { asText } from '@/core/values/narrow';

export type EncryptionContentFlags = {
  hasEncryptedTitle: boolean;
  hasEncryptedMessages: boolean;
  hasEncryptedContent: boolean;
  /** Content is encrypted although the conversation says that it isn't. */
  encryptionFlagMismatch: boolean;
};

function holdsMarker(text: unknown): boolean {
  return asText(text)?.includes(FIELD_ENCRYPTION_OPEN_TAG) ?? false;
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
