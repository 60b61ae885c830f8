// The run list has two feeds, a poll and an event stream, which report the same runs at different moments.
import { firstIdText, type MediaRunType } from '@/core/media/mediaTypes';
import { parseTime } from '@/core/time/parseTime';
import { isRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import {
  isActiveMediaRunStatus,
  isTerminalMediaRunStatus,
  mediaRunKey,
  normalizeMediaRunSnapshot,
  type MediaRun,
  type MediaRunsSnapshot,
} from './mediaRun';
import { mergeMediaRunSnapshots, preferMediaRunSnapshot } from './mergeMediaRunSnapshots';

/** For each held, running run: in how many merges in a row the fetched list lacked it. The merges change it in place. */
export type OrphanMissingCounts = Record<MediaRunType, Map<string, number>>;

export function createOrphanMissingCounts(): OrphanMissingCounts {
  return { image: new Map(), music: new Map(), video: new Map() };
}

/** Any event whose data is a run is an update of it, whatever the event's name. */
export function parseMediaRunEvent({ data }: { data?: unknown }): MediaRun | undefined {
  const record = typeof data === 'string' ? parseJson(data) : data;
  if (!isRecord(record)) return undefined;
  return normalizeMediaRunSnapshot({ ...record, status: firstIdText(record.status) || 'processing' });
}

export function mergeFetchedSnapshot(
  fetched: MediaRunsSnapshot,
  held: MediaRunsSnapshot,
  counts: OrphanMissingCounts,
): MediaRunsSnapshot {
  const merge = (type: MediaRunType) => mergeMediaRunSnapshots(fetched[type], held[type], counts[type]);
  return { image: merge('image'), music: merge('music'), video: merge('video') };
}

/** A record from the stream never takes a run back; an unknown run goes to the front. */
export function mergeRun<Snapshot extends MediaRunsSnapshot>(
  snapshot: Snapshot,
  run: MediaRun,
  counts: OrphanMissingCounts,
): Snapshot {
  counts[run.type].delete(mediaRunKey(run));
  const runs = snapshot[run.type];
  const held = runs.find(({ id }) => id === run.id);
  const merged = held
    ? runs.map((other) => (other === held ? preferMediaRunSnapshot(run, held) : other))
    : [run, ...runs];
  return { ...snapshot, [run.type]: merged };
}

function timeOf(run: MediaRun): number {
  return parseTime(run.createdAt || run.startedAt || run.completedAt) ?? Number.MIN_SAFE_INTEGER;
}

/** Newest first. */
export const compareRunsByDate = (a: MediaRun, b: MediaRun) => timeOf(b) - timeOf(a);

export function flattenRuns({ image, music, video }: MediaRunsSnapshot): MediaRun[] {
  return [...image, ...music, ...video].sort(compareRunsByDate);
}

/** The runs that were active before and have ended since. */
export function newlyEndedRuns(before: MediaRunsSnapshot, after: MediaRunsSnapshot): MediaRun[] {
  const wasActive = new Set(
    flattenRuns(before)
      .filter(({ status }) => isActiveMediaRunStatus(status))
      .map(mediaRunKey),
  );
  return flattenRuns(after).filter((run) => isTerminalMediaRunStatus(run.status) && wasActive.has(mediaRunKey(run)));
}
