import { firstIdText, normalizeMediaRunType, type MediaRunType } from '@/core/media/mediaTypes';
import { asRecord, isNonEmptyList, type UnknownRecord } from '@/core/values/narrow';

/** One generation job. It keeps every field that the portal sends, so readers narrow what they need. */
export type MediaRun = UnknownRecord & { id: string; type: MediaRunType };

export type MediaRunsSnapshot = Record<MediaRunType, MediaRun[]>;

export const emptyMediaRunsSnapshot: MediaRunsSnapshot = { image: [], music: [], video: [] };

export function isActiveMediaRunStatus(status: unknown): boolean {
  return status === 'pending' || status === 'processing';
}

export function isTerminalMediaRunStatus(status: unknown): boolean {
  return status === 'completed' || status === 'failed' || status === 'cancelled';
}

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
