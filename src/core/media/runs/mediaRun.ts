import { firstIdText, normalizeMediaRunType, type MediaRunType } from '@/core/media/mediaTypes';
import { asRecord, isNonEmptyList, type UnknownRecord } from '@/core/values/narrow';

/** One generation job. It keeps every field that the portal sends, so readers narrow what they need. */
export type MediaRun = UnknownRecord & { id: string; type: MediaRunType };

export type MediaRunsSnapshot = Record<MediaRunType, MediaRun[]>;

export const emptyMediaRunsSnapshot: MediaRunsSnapshot = { image: [], music: [], video: [] };

/** How far along a run is, by its status. From `failed` on it has ended. */
const MEDIA_RUN_STATUS_RANK = { pending: 0, processing: 1, failed: 2, cancelled: 2, completed: 3 };

export type MediaRunStatus = keyof typeof MEDIA_RUN_STATUS_RANK;

export function isMediaRunStatus(status: unknown): status is MediaRunStatus {
  return typeof status === 'string' && Object.hasOwn(MEDIA_RUN_STATUS_RANK, status);
}

/** An unknown status ranks below all others. */
export const mediaRunStatusRank = (status: unknown) => (isMediaRunStatus(status) ? MEDIA_RUN_STATUS_RANK[status] : -1);

export const isTerminalMediaRunStatus = (status: unknown) => mediaRunStatusRank(status) >= MEDIA_RUN_STATUS_RANK.failed;
export const isActiveMediaRunStatus = (status: unknown) =>
  isMediaRunStatus(status) && !isTerminalMediaRunStatus(status);

/** A run that is reported as active but already names an output counts as done. */
export function isRunStillInProgress(run: UnknownRecord): boolean {
  const result = asRecord(run.result) ?? {};
  const signsOfResult = [
    run.completedAt,
    run.imageId,
    run.musicId,
    run.videoId,
    result.image_id,
    result.music_id,
    result.video_id,
  ];
  const hasResult = signsOfResult.some(Boolean) || [run.imageIds, result.image_ids].some(isNonEmptyList);
  return isActiveMediaRunStatus(run.status) && !hasResult;
}

export function normalizeMediaRunSnapshot(run: UnknownRecord, fallbackType?: MediaRunType): MediaRun | undefined {
  const type = normalizeMediaRunType(run.type) ?? fallbackType;
  const id = firstIdText(run.id);
  return type && id ? { ...run, id, type } : undefined;
}

/** Runs of different types may have the same id. */
export const mediaRunKey = ({ type, id }: { type: string; id: string }) => `${type}:${id}`;

export function getMediaRunDedupeKey(run: UnknownRecord, fallbackType?: MediaRunType): string | undefined {
  const normalized = normalizeMediaRunSnapshot(run, fallbackType);
  return normalized && mediaRunKey(normalized);
}
