import type { Conversation } from '@/core/conversations/types';
import { parseTime } from '@/core/time/parseTime';
import { DAY_MS } from '@/core/time/units';
import { asRecord } from '@/core/values/narrow';
import { findAllDrafts, type MaybeConversations } from './draftDiscovery';

export const STALE_DRAFT_THRESHOLD_DAYS = 7;

/** Undefined for a draft without a readable time, which has no age and is never stale. */
function untouchedMs(conversation: Partial<Conversation>, now: number): number | undefined {
  const touchedAt = parseTime(asRecord(conversation.draft)?.updated_at || conversation.last_modified_timestamp);
  return touchedAt === undefined ? undefined : now - touchedAt;
}

/** In whole days; 0 for a draft without a readable time. */
export function getDraftAgeDays(conversation: Partial<Conversation>, now = Date.now()): number {
  return Math.max(0, Math.floor((untouchedMs(conversation, now) ?? 0) / DAY_MS));
}

export function isDraftStale(
  conversation: Partial<Conversation>,
  thresholdDays = STALE_DRAFT_THRESHOLD_DAYS,
  now = Date.now(),
): boolean {
  const age = untouchedMs(conversation, now);
  return age !== undefined && age > thresholdDays * DAY_MS;
}

export function findFirstStaleDraft(
  conversations: MaybeConversations,
  options?: {
    thresholdDays?: number;
    now?: number;
    excludeIds?: Iterable<string>;
    selectedConversationId?: string | null;
  } | null,
): Conversation | undefined {
  const { thresholdDays, now, excludeIds = [], selectedConversationId } = options ?? {};
  const skippedIds = new Set([...excludeIds, selectedConversationId]);
  return findAllDrafts(conversations).find(
    (draft) => !skippedIds.has(draft.id) && isDraftStale(draft, thresholdDays, now),
  );
}
