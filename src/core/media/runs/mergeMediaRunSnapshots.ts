import type { MediaRunType } from '@/core/media/mediaTypes';
import { finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import {
  getMediaRunDedupeKey,
  isRunStillInProgress,
  mediaRunKey,
  mediaRunStatusRank,
  normalizeMediaRunSnapshot,
  type MediaRun,
} from './mediaRun';

export const MEDIA_RUN_ORPHAN_MISSING_POLL_THRESHOLD = 2;

const progressOf = (run: UnknownRecord) => finiteNumber(run.progress) ?? 0;

/** Of two records of one run, the one that is further along; on a tie the first. */
export function preferMediaRunSnapshot<Run extends UnknownRecord>(first: Run, second: Run): Run {
  const lead =
    mediaRunStatusRank(first.status) - mediaRunStatusRank(second.status) || progressOf(first) - progressOf(second);
  return lead >= 0 ? first : second;
}

/** One record for each run, at the place of its first. */
export function dedupeMediaRunSnapshots(records: UnknownRecord[], fallbackType?: MediaRunType): MediaRun[] {
  const byKey = new Map<string, MediaRun>();
  for (const record of records) {
    const run = normalizeMediaRunSnapshot(record, fallbackType);
    if (!run) continue;
    const key = mediaRunKey(run);
    byKey.set(key, preferMediaRunSnapshot(run, byKey.get(key) ?? run));
  }
  return Array.from(byKey.values());
}

/**
 * The fetched list replaces the held one. A running run that it lacks may only be newer than the request, so that run
 * stays until `missCounts`, which this function updates, says that it was missed twice in a row.
 */
export function mergeMediaRunSnapshots(
  fetched: UnknownRecord[],
  held: UnknownRecord[],
  missCounts?: Map<string, number>,
): MediaRun[] {
  const fetchedKeys = new Set(fetched.map((run) => getMediaRunDedupeKey(run)));
  const earlierMisses = new Map(missCounts);
  missCounts?.clear();

  const kept: UnknownRecord[] = [];
  for (const run of held) {
    const key = getMediaRunDedupeKey(run);
    if (!key || fetchedKeys.has(key) || !isRunStillInProgress(run)) continue;
    const misses = (earlierMisses.get(key) ?? 0) + 1;
    if (misses >= MEDIA_RUN_ORPHAN_MISSING_POLL_THRESHOLD) continue;
    missCounts?.set(key, misses);
    kept.push(run);
  }
  return dedupeMediaRunSnapshots([...fetched, ...kept]);
}
