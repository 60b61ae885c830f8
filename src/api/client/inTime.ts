import { withTimeLimit } from '@/platform/wait';

const ANSWER_TIME_LIMIT_MS = 30_000;

/** For a request that something else waits behind: without an answer it fails, so that the wait ends. */
export function inTime<T>(request: (signal: AbortSignal) => Promise<T>): Promise<T> {
  return withTimeLimit(ANSWER_TIME_LIMIT_MS, (signal) =>
    request(signal).catch((error: unknown) => {
      throw signal.aborted ? new Error('The server did not answer in time.') : error;
    }),
  );
}
