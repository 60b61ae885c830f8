import { stripMentionContextBlock } from '@/core/messages/mentionContext';
import { messageText } from '@/core/messages/messageText';
import { responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { asText, nonBlankText } from '@/core/values/narrow';

export function getMessageId(message: ChatMessage, index: number): string {
  return asText(message.metadata?.id) || `msg-${index}`;
}

/** An answer that was cut off may hold its text in `partialText` alone. */
export function rawMessageText(message: ChatMessage): string {
  return messageText(message) || (asText(message.partialText) ?? '');
}

export function wasStopped({ metadata, durableStreamingStatus }: ChatMessage): boolean {
  return metadata?.interrupted_by_user === true || durableStreamingStatus === 'interrupted';
}

function activeVersionText(message: ChatMessage): string | undefined {
  if (!message.userBranchMetadata) return undefined;
  const versions = responsesWithRole(message, 'user');
  return nonBlankText(versions[Math.min(message.activeUserBranchIndex ?? 0, versions.length - 1)]?.content);
}

export function resolveUserBubbleText(message: ChatMessage): string {
  return stripMentionContextBlock(
    nonBlankText(message.originalContent) ?? activeVersionText(message) ?? rawMessageText(message),
  );
}
