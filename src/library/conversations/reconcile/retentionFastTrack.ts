import type { Conversation } from '@/core/conversations/types';
import { MINUTE_MS } from '@/core/time/units';
import { startsWithAgentExecution } from '@/library/conversations/lifecycle/conversationKinds';
import { isSidebarFolderedConversation } from '@/library/conversations/list/folders';
import { getConversationUserActivityTime } from '@/library/conversations/userActivityTime';

export const FAST_TRACK_RECENT_ACTIVITY_MS = 15 * MINUTE_MS;
export const FAST_TRACK_DIALOG_CAP = 20;
export const RETENTION_CLASSIFIER_SCHEMA_VERSION = 2;
export const GREETING_STYLE_TITLE_PATTERN = /^greeting\b/i;

export const DEFAULT_RETENTION_PREFERENCES = {
  defaultPolicy: 'forever',
  smartRetentionEnabled: true,
  archiveBeforeDelete: true,
  disposableWindowDays: 30,
  disposableSettleMinutes: 5,
  reviewBeforeDelete: true,
  notifyDigest: 'in-app',
} as const;

const AUTOMATED_SOURCES = new Set<unknown>(['agent', 'scheduler', 'api']);

type FastTrackInput = {
  conversations: readonly Conversation[];
  knownChatFolderIds?: Iterable<string> | null;
  selectedConversationId?: string | null;
  maxCount?: number;
};

/** A mere greeting that the classifier chose to keep deserves a second look. */
export function isGreetingKeepRecoveryCandidate({ title = '', retention }: Partial<Conversation>): boolean {
  return (
    !retention?.userOverride &&
    retention?.classification?.class === 'keep' &&
    GREETING_STYLE_TITLE_PATTERN.test(title.trim())
  );
}

/** Whether the classifier should look at it again. What the user decided stands. */
export function isStaleRetentionForFastTrack(conversation: Partial<Conversation>): boolean {
  const { userOverride, classification } = conversation.retention ?? {};
  if (userOverride) return false;
  if (!classification?.class || (classification.schemaVersion ?? 0) < RETENTION_CLASSIFIER_SCHEMA_VERSION) return true;
  return isGreetingKeepRecoveryCandidate(conversation);
}

function isEligible(conversation: Conversation, folderIds: ReadonlySet<string>): boolean {
  const isAutomated =
    conversation.messages.length > 0
      ? startsWithAgentExecution(conversation)
      : AUTOMATED_SOURCES.has(conversation.metadata?.source);
  return (
    !isAutomated &&
    !isSidebarFolderedConversation(conversation.folderId, folderIds) &&
    !conversation.retention?.softDeletedAt
  );
}

/** Who goes first to the retention classifier: the selected conversation, then the stale ones, then the rest. */
export function buildFastTrackRetentionDialogIds({
  conversations,
  knownChatFolderIds,
  selectedConversationId,
  maxCount = FAST_TRACK_DIALOG_CAP,
}: FastTrackInput): string[] {
  const folderIds = new Set(knownChatFolderIds);
  // Newest first, which also puts those of the last FAST_TRACK_RECENT_ACTIVITY_MS ahead of the other stale ones.
  const eligible = conversations
    .filter((conversation) => isEligible(conversation, folderIds))
    .map((conversation) => ({
      id: conversation.id,
      isStale: isStaleRetentionForFastTrack(conversation),
      activeAt: getConversationUserActivityTime(conversation),
    }))
    .sort((a, b) => Number(b.isStale) - Number(a.isStale) || b.activeAt - a.activeAt);

  const ids = [selectedConversationId ?? '', ...eligible.map(({ id }) => id)].map((id) => id.trim()).filter(Boolean);
  return [...new Set(ids)].slice(0, Math.max(0, maxCount));
}
