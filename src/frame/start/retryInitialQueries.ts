/*
 * A portal that restarts answers for a while with a 502 or 503. That isn't a lost connection, so no banner shows, and
 * nothing else would read again what the whole app is built of. This does, until all of it has come.
 */
import type { Query } from '@tanstack/react-query';
import { isNotFound } from '@/api/client/ApiError';
import { createBackoff } from '@/api/createBackoff';
import { queryClient, refetchFailedQueries } from '@/api/queryClient';
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { initialQueries } from './initialQueries';

const INITIAL_QUERIES: unknown[] = initialQueries('any').map(({ queryKey: [kind] }) => kind);

const repetition = perSession(() => ({ isRunning: false }));

const isMissing = (query: Query) =>
  INITIAL_QUERIES.includes(query.queryKey[0]) &&
  query.isActive() &&
  query.state.status === 'error' &&
  query.state.data === undefined &&
  !isNotFound(query.state.error);

/**
 * Reads beside the cache, which gets only a successful result. With a refetch, the error on screen would give way to a
 * spinner at each try, and a screen reader would say it again.
 */
async function readAgain(query: Query, signal: AbortSignal): Promise<void> {
  const { queryKey, meta, options } = query;
  if (typeof options.queryFn !== 'function') return;
  const data = await options.queryFn({ client: queryClient, queryKey, meta, signal });
  if (signal.aborted || !query.isActive() || query.state.data !== undefined) return;
  // The first answer clears the offline banner, which starts another read of all this. What has just been read shows
  // without waiting for that.
  void query.cancel({ silent: true });
  await query.fetch(undefined, { initialPromise: Promise.resolve(data) });
}

async function repeatUntilRead(): Promise<void> {
  const sessionEnded = sessionSignal();
  const pause = createBackoff(sessionEnded);
  const missing = () => queryClient.getQueryCache().findAll({ predicate: isMissing });
  while (missing().length > 0) {
    await pause({ hasFailed: true });
    if (sessionEnded.aborted) return;
    await Promise.allSettled(missing().map((query) => readAgain(query, sessionEnded)));
  }
  refetchFailedQueries();
}

/** Runs until the returned function is called. */
export function retryInitialQueries(): () => void {
  return queryClient.getQueryCache().subscribe(({ type, query }) => {
    const run = repetition();
    if (type !== 'updated' || run.isRunning || !isMissing(query)) return;
    run.isRunning = true;
    void repeatUntilRead().finally(() => (run.isRunning = false));
  });
}
