import { unwrapMediaListPayload } from '@/core/media/library/libraryItems';
import { firstIdText, type MediaRunType } from '@/core/media/mediaTypes';
import { asRecord, recordsIn } from '@/core/values/narrow';
import type { MediaRunsSnapshot } from './mediaRun';

/** Portals name the three lists by type ("image") or as the library does ("images"). */
export function normalizeMediaRunsSnapshotResponse(runs: unknown): MediaRunsSnapshot {
  const read = (type: MediaRunType) =>
    recordsIn(unwrapMediaListPayload(asRecord(runs)?.[type] ?? runs, type)).map((run) => ({
      ...run,
      id: firstIdText(run.id),
      type,
    }));
  return { image: read('image'), music: read('music'), video: read('video') };
}

export function extractRunId(answer: unknown): string | undefined {
  const fields = asRecord(answer) ?? {};
  const id = asRecord(fields.run)?.id ?? fields.id ?? fields.runId ?? fields.taskId;
  return id == null ? undefined : firstIdText(id);
}
