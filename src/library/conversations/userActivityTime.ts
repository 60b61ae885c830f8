import { firstOwnTimestamp } from '@/core/conversations/activityTime';
import type { Conversation } from '@/core/conversations/types';
import { parseTime } from '@/core/time/parseTime';
import { asText } from '@/core/values/narrow';

/** Unlike the lists' activity time, this one never looks into the metadata. */
export function getConversationUserActivityTimestamp(conversation: Partial<Conversation>): string {
  return asText(firstOwnTimestamp(conversation)) ?? '';
}

export function getConversationUserActivityTime(conversation: Partial<Conversation>): number {
  return parseTime(getConversationUserActivityTimestamp(conversation)) ?? 0;
}
