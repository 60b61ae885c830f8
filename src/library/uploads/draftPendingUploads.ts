/** All unfinished uploads of one draft: their statuses, its banner, and whether it may be sent. */
import type { FileContent } from '@/core/uploads/types';
import { draftAttachmentsReadyForSend } from '@/library/drafts/attachments/sendReadyFiles';
import { distinctIds, type MaybeId } from '@/library/drafts/compose/composeSessionIds';
import type { StoredDraft } from '@/library/drafts/compose/fromDraftPayload';
import { hasQueuedBackgroundDraftUploadMergeForConversationIds } from './backgroundDraftUploadMerges';
import type { UploadSessionRegistry } from './createConversationUploadSessionRegistry';
import {
  READY_STATUS,
  resolvePendingUploadUiStatusForConversationIds,
  type StatusOptions,
} from './pendingUploadStatus';

type ConversationIds = MaybeId | readonly MaybeId[];
type DraftPendingUploadBanner = { kind: 'active' | 'interrupted'; labels: readonly string[] };

const listIds = (ids: ConversationIds) => distinctIds(...[ids].flat());

/** An upload that waits for its merge has finished, whatever the registry knows of it. */
function statusOf(registry: UploadSessionRegistry, ids: string[], label: string, options?: StatusOptions) {
  return hasQueuedBackgroundDraftUploadMergeForConversationIds(ids, label)
    ? READY_STATUS
    : resolvePendingUploadUiStatusForConversationIds(registry, ids, label, options);
}

/** A label without a file of its name is skipped. */
export function resolvePendingUploadStatusesForFiles<File extends { name: string }>(
  registry: UploadSessionRegistry,
  ids: ConversationIds,
  labels: readonly string[],
  files: readonly File[],
  options?: StatusOptions,
) {
  const entries = labels.flatMap((fileName) => {
    const file = files.find(({ name }) => name === fileName);
    return file ? { fileName, file, resolved: statusOf(registry, listIds(ids), fileName, options) } : [];
  });
  const staleCount = entries.filter(({ resolved }) => resolved.isStale).length;
  return { entries, staleCount, activeCount: entries.length - staleCount };
}

/** The banner says "interrupted" only when every one of the uploads is lost. */
export function resolveDraftPendingUploadBanner(
  registry: UploadSessionRegistry,
  conversationIds: ConversationIds,
  labels: readonly string[],
  { gracePeriodActive = false } = {},
): DraftPendingUploadBanner | undefined {
  if (labels.length === 0) return undefined;
  const ids = listIds(conversationIds);
  const areAllLost =
    ids.length > 0 && !gracePeriodActive && labels.every((label) => statusOf(registry, ids, label).isStale);
  return { kind: areAllLost ? 'interrupted' : 'active', labels };
}

/** An interrupted upload always blocks, a running one only until its content is there. */
export function draftPendingUploadsBlockSend(
  banner?: DraftPendingUploadBanner | null,
  readiness: {
    fileContents?: readonly FileContent[];
    draftPayload?: StoredDraft | null;
    queuedAttachments?: readonly FileContent[];
  } = {},
): boolean {
  if (!banner?.labels.length) return false;
  const { fileContents, draftPayload, queuedAttachments } = readiness;
  if (banner.kind === 'interrupted' || !fileContents) return true;
  return !draftAttachmentsReadyForSend(fileContents, draftPayload, queuedAttachments);
}
