import { hasPersistedBackendRecord } from '@/core/conversations/lifecycle/persistence';
import type { Conversation } from '@/core/conversations/types';
import { parseTime } from '@/core/time/parseTime';

/** How long the index may lag behind a conversation that was just stored. */
export const RECENTLY_CREATED_CONVERSATION_MS = 60_000;

/** What is going on at this device that the server's index can't know yet. */
export type LocalActivity = {
  nowMs?: number;
  streamingConversationIds?: ReadonlySet<string>;
  /** Until this time the selection is the user's own fresh choice. */
  userInitiatedSelectionUntilMs?: number;
};

export function isRecentlyCreatedPersistedConversation(
  conversation: Partial<Conversation>,
  nowMs = Date.now(),
  windowMs = RECENTLY_CREATED_CONVERSATION_MS,
): boolean {
  const createdAt = parseTime(conversation.creation_timestamp || conversation.last_modified_timestamp);
  return hasPersistedBackendRecord(conversation) && createdAt !== undefined && nowMs - createdAt < windowMs;
}

export function isStreamingLocally({ id }: Partial<Conversation>, activity: LocalActivity): boolean {
  return id !== undefined && Boolean(activity.streamingConversationIds?.has(id));
}

export function isUserSelectionFresh({ nowMs = Date.now(), userInitiatedSelectionUntilMs }: LocalActivity): boolean {
  return userInitiatedSelectionUntilMs !== undefined && nowMs < userInitiatedSelectionUntilMs;
}
