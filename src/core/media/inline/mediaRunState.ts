import { mediaItemStreamPath } from '@/core/media/mediaPaths';
import { isActiveMediaRunStatus, isMediaRunStatus, type MediaRunStatus } from '@/core/media/runs/mediaRun';
import type { MediaMarkerType } from '@/core/message-list/mediaMarkers';
import { asList, asRecord, asText, finiteNumber } from '@/core/values/narrow';

export type InlineMediaRunState = {
  /** "starting": the run has no id yet. "unavailable": its marker has no usable one. "error": reading it failed. */
  status: MediaRunStatus | 'starting' | 'unavailable' | 'error';
  /** In percent. */
  progress?: number;
  statusMessage?: string;
  /** The run's own error. */
  error?: string;
  /** `RUN_NOT_FOUND`, or a text for the user. */
  fetchError?: string;
  imageId?: string;
  musicId?: string;
  videoId?: string;
  durationSeconds?: number;
  prompt?: string;
};

export const RUN_NOT_FOUND = 'not_found';

const POLL_INTERVAL_MS = 3000;
/** A longer timer overflows and fires at once. */
const MAX_TIMER_MS = 2 ** 31 - 1;
const RETRY_DELAYS_MS = [2000, 4000, 8000];
const RUN_COLLECTIONS = { image: 'image-runs', music: 'music-runs', video: 'video-runs', model3d: 'cad-runs' };

/** Encoding leaves dots alone, and a path with "." or ".." in it leads to another endpoint. */
export const isUsableId = (id: string) => !['', '.', '..'].includes(id.trim());

export const mediaRunPath = (mediaType: MediaMarkerType, runId: string) =>
  `/api/${RUN_COLLECTIONS[mediaType]}/${encodeURIComponent(runId)}`;
export const imagePath = (id: string) => `${mediaItemStreamPath('image', id)}?format=raw`;

function outputId(value: unknown): string | undefined {
  return typeof value === 'string' && isUsableId(value) ? value : undefined;
}

/** An unknown status shows as pending, and isn't read again. */
export function readMediaRun(body: unknown): { state: InlineMediaRunState; isUnderWay: boolean } {
  const run = asRecord(asRecord(body)?.run) ?? asRecord(body) ?? {};
  const serverStatus = asText(run.status) || 'pending';
  return {
    isUnderWay: isActiveMediaRunStatus(serverStatus),
    state: {
      status: isMediaRunStatus(serverStatus) ? serverStatus : 'pending',
      progress: finiteNumber(run.progress),
      statusMessage: asText(run.statusMessage),
      error: asText(run.error),
      imageId: outputId(run.imageId) ?? outputId(asList(run.imageIds)[0]),
      musicId: outputId(run.musicId),
      videoId: outputId(run.videoId),
      durationSeconds: finiteNumber(run.duration),
      prompt: asText(run.prompt),
    },
  };
}

export function pollDelayMs(retryAfter: string | null): number {
  const ms = Number(retryAfter) * 1000;
  return Number.isFinite(ms) && ms > 0 ? Math.min(ms, MAX_TIMER_MS) : POLL_INTERVAL_MS;
}

/** Nothing when the failure is final. A network failure has no HTTP status. */
export function retryDelayMs(httpStatus: number | undefined, retriesUsed: number): number | undefined {
  const isTransient = httpStatus === undefined || httpStatus === 408 || httpStatus === 429 || httpStatus >= 500;
  return isTransient ? RETRY_DELAYS_MS[retriesUsed] : undefined;
}

/** Nothing while there is no progress to show; after that never so little that the bar looks empty. */
export function progressBarPercent(progress = 0): number | undefined {
  return progress > 0 ? Math.min(Math.max(Math.round(progress), 4), 100) : undefined;
}
