/*
 * One screen's list of runs. Polls and stream records both land in the shared cache entry, and each new value of that
 * entry is merged into the held list. The held list differs from the entry only by running runs that a poll has just
 * missed. The cache keeps equal data identical, so a poll without news merges nothing and counts no miss.
 */
import { replaceEqualDeep, type QueryClient } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { openSseConnection } from '@/api/streaming/openSseConnection';
import { emptyMediaRunsSnapshot, type MediaRunsSnapshot } from '@/core/media/runs/mediaRun';
import {
  createOrphanMissingCounts,
  mergeFetchedSnapshot,
  mergeRun,
  newlyEndedRuns,
  parseMediaRunEvent,
} from '@/core/media/runs/runFeed';
import type { StreamEvent } from '@/core/streaming/types';
import { invalidate, libraryKeys } from '@/media-studio/common/mediaQueries';
import { announceRunEnd } from '@/media/announceRunEnd';

/** `isPolled` is missing while the entry holds nothing but stream records, which are no complete list. */
export type CachedRuns = MediaRunsSnapshot & { isPolled?: true };

export function createRunHolder(cache: QueryClient) {
  const counts = createOrphanMissingCounts();
  const readCached = () => cache.getQueryData<CachedRuns>(queryKeys.mediaRuns);
  let merged = readCached();
  let held = mergeFetchedSnapshot(merged ?? emptyMediaRunsSnapshot, emptyMediaRunsSnapshot, counts);

  function hold(next: MediaRunsSnapshot): void {
    const ended = newlyEndedRuns(held, next);
    const grown = new Set(ended.filter(({ status }) => status === 'completed').map(({ type }) => type));
    // Every merge copies its records; unchanged runs keep their identity, so that their cards don't render again.
    held = replaceEqualDeep(held, next);
    void invalidate(cache, ...[...grown].flatMap(libraryKeys));
    ended.forEach(announceRunEnd);
  }

  /** Follows both feeds until the returned function is called. */
  function subscribe(onChange: () => void): () => void {
    function mergeCached(): void {
      const cached = readCached();
      if (!cached || cached === merged) return;
      merged = cached;
      hold(mergeFetchedSnapshot(cached, held, counts));
      onChange();
    }

    function onEvent(event: StreamEvent): void {
      const run = parseMediaRunEvent(event);
      if (!run) return;
      hold(mergeRun(held, run, counts));
      cache.setQueryData<CachedRuns>(queryKeys.mediaRuns, (cached) =>
        mergeRun(cached ?? emptyMediaRunsSnapshot, run, counts),
      );
      onChange();
    }

    const stream = new AbortController();
    const stopWatching = cache.getQueryCache().subscribe(({ type }) => type === 'updated' && mergeCached());
    mergeCached();
    // A stream that ends or fails is not opened again: the poll carries on alone.
    openSseConnection({
      path: '/api/sse/media-runs',
      body: { source: 'mobile' },
      signal: stream.signal,
      onEvent,
    }).catch(() => {});
    return () => {
      stream.abort();
      stopWatching();
    };
  }

  return { subscribe, getRuns: () => held };
}
