import { getConversationTimestamp, getMultiDialogTimestamp } from '@/core/conversations/activityTime';
import type { ChatListSort, Conversation, MultiDialogEntry } from '@/core/conversations/types';
import { DAY_MS } from '@/core/time/units';
import { sortByPreference } from './sorting';

export const RECENTS_WINDOW_DAYS = 3;

export type RecentsItem =
  | { kind: 'conversation'; conversation: Conversation }
  | { kind: 'multi-dialog'; multiDialog: MultiDialogEntry };

type RecentsInput = {
  /** Visible ones only: nothing is filtered here but by time. */
  conversations: readonly Conversation[];
  multiDialogs?: readonly MultiDialogEntry[] | null;
  days?: number;
  now?: Date | number;
  sort?: ChatListSort;
};

function cutoffTime(days = RECENTS_WINDOW_DAYS, now: Date | number = Date.now()): number {
  return Number(now) - days * DAY_MS;
}

export function filterRecentConversations(
  conversations: readonly Conversation[],
  days?: number,
  now?: Date | number,
): Conversation[] {
  const cutoff = cutoffTime(days, now);
  return conversations.filter((conversation) => getConversationTimestamp(conversation) >= cutoff);
}

export function filterRecentMultiDialogs(
  entries: readonly MultiDialogEntry[],
  days?: number,
  now?: Date | number,
): MultiDialogEntry[] {
  const cutoff = cutoffTime(days, now);
  return entries.filter((entry) => getMultiDialogTimestamp(entry) >= cutoff);
}

function itemTime(item: RecentsItem): number {
  return item.kind === 'conversation'
    ? getConversationTimestamp(item.conversation)
    : getMultiDialogTimestamp(item.multiDialog);
}

function itemTitle(item: RecentsItem): string | undefined {
  return item.kind === 'conversation' ? item.conversation.title : item.multiDialog.title;
}

export function buildRecentsTabData({ conversations, multiDialogs, days, now, sort }: RecentsInput): RecentsItem[] {
  const chats = filterRecentConversations(conversations, days, now);
  const dialogs = filterRecentMultiDialogs(multiDialogs ?? [], days, now);
  const items = [
    ...chats.map((conversation): RecentsItem => ({ kind: 'conversation', conversation })),
    ...dialogs.map((multiDialog): RecentsItem => ({ kind: 'multi-dialog', multiDialog })),
  ];
  return sortByPreference(items, sort, { time: itemTime, name: itemTitle });
}
