import type { JsonRecord } from '../values.ts';
import { TRACK_SECONDS, VIDEO_SECONDS } from './files/itemFiles.ts';
import type { Run } from './MediaRecords.ts';

const STATUS_MESSAGES: Partial<Record<Run['status'], string>> = {
  pending: 'Waiting for a free slot',
  processing: 'Generating on the local portal',
};

function outputFields({ type, outputIds }: Run): JsonRecord {
  if (!outputIds?.length) return {};
  const [id] = outputIds;
  if (type === 'image') return { imageId: id, imageIds: outputIds, result: { image_ids: outputIds } };
  if (type === 'music') return { musicId: id, duration: TRACK_SECONDS, result: { music_id: id } };
  return { videoId: id, duration: VIDEO_SECONDS, result: { video_id: id } };
}

/** A run in the form that the app gets. */
export function serializeRun(run: Run): JsonRecord {
  const { id, type, status, progress, createdAt, startedAt, completedAt, error, details } = run;
  return {
    id,
    type,
    status,
    progress,
    prompt: details.prompt,
    [type === 'image' ? 'provider' : 'model']: details.provider,
    statusMessage: STATUS_MESSAGES[status],
    error,
    createdAt,
    startedAt,
    completedAt,
    ...outputFields(run),
  };
}
