/** A draft keeps only the names ("labels") of its unfinished uploads. These rules tell what has become of them. */
import type { UploadPhase } from '@/core/uploads/types';
import { normalizeDraftUploadFilename } from '@/library/drafts/attachments/pendingUploadLabels';
import {
  preferredUpload,
  UPLOAD_READY,
  type TrackedUpload,
  type UploadSessionRegistry,
} from './createConversationUploadSessionRegistry';

export type PendingUploadUiStatus = {
  phase: UploadPhase;
  progress: number;
  message: string;
  error?: string;
  /** The upload is lost, and the user has to act. */
  isStale: boolean;
};

type StaleMessages = { message?: string; error?: string };

/** The stale messages may also be given by themselves. */
export type StatusOptions = StaleMessages & {
  /** While it lasts, an upload without any trace is still being looked for and doesn't count as lost. */
  gracePeriodActive?: boolean;
  staleMessages?: StaleMessages;
};

export const READY_STATUS: PendingUploadUiStatus = { ...UPLOAD_READY, isStale: false };

function findUpload(registry: UploadSessionRegistry, id: string, label: string): TrackedUpload | undefined {
  const uploads = registry.listFileUploads(id);
  const name = normalizeDraftUploadFilename(label);
  const active = uploads.filter(({ state }) => state === 'active');
  return (
    registry.getFileUpload(id, label) ??
    uploads.find(({ fileName }) => normalizeDraftUploadFilename(fileName) === name) ??
    (active.length === 1 ? active[0] : undefined)
  );
}

function lostStatus(options: StatusOptions, reason?: string): PendingUploadUiStatus {
  const { message, error } = options.staleMessages ?? options;
  return {
    phase: 'error',
    progress: 0,
    message: reason || message || 'Upload interrupted',
    error: reason || error || 'The upload did not finish. Remove the file and attach it again.',
    isStale: true,
  };
}

function waitingStatus(message: string): PendingUploadUiStatus {
  return { phase: 'uploading', progress: 0, message, isStale: false };
}

export function resolvePendingUploadUiStatusForConversationIds(
  registry: UploadSessionRegistry,
  ids: readonly string[],
  label: string,
  options: StatusOptions = {},
): PendingUploadUiStatus {
  const upload = ids
    .flatMap((id) => findUpload(registry, id, label) ?? [])
    .reduce<TrackedUpload | undefined>(preferredUpload, undefined);
  if (upload?.state === 'complete') return READY_STATUS;
  if (upload?.state === 'active') {
    return { phase: upload.phase, progress: upload.progress, message: upload.message, isStale: false };
  }
  if (upload) return lostStatus(options, upload.error);

  const isUploading = ids.some((id) => registry.inFlightCount(id) > 0 || registry.hasActiveFileUploads(id));
  if (isUploading) return waitingStatus('Uploading...');
  return options.gracePeriodActive ? waitingStatus('Checking upload status...') : lostStatus(options);
}

export function resolvePendingUploadUiStatus(
  registry: UploadSessionRegistry,
  id: string,
  label: string,
  options?: StatusOptions,
): PendingUploadUiStatus {
  return resolvePendingUploadUiStatusForConversationIds(registry, [id], label, options);
}
