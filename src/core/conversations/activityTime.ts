import { parseTime } from '@/core/time/parseTime';
import { nonBlankText } from '@/core/values/narrow';
import type { Conversation, MultiDialogEntry } from './types';

export function firstOwnTimestamp(conversation: Partial<Conversation>): unknown {
  return (
    conversation.last_user_activity_timestamp || conversation.last_modified_timestamp || conversation.creation_timestamp
  );
}

/** The first time that is set decides: when it is unusable, the later ones aren't tried. */
export function getConversationActivityTimestamp(conversation: Partial<Conversation>): string | undefined {
  const { metadata } = conversation;
  return nonBlankText(firstOwnTimestamp(conversation) || metadata?.lastModified || metadata?.createdAt);
}

/** Epoch milliseconds; 0 without a usable time, which sorts oldest. */
export function getConversationTimestamp(conversation: Partial<Conversation>): number {
  return parseTime(getConversationActivityTimestamp(conversation)) ?? 0;
}

export function getMultiDialogTimestamp(entry: Partial<MultiDialogEntry>): number {
  return parseTime(entry.last_modified_timestamp || entry.creation_timestamp) ?? 0;
}
