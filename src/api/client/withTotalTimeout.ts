import { withTimeLimit } from '@/platform/wait';
import { TimeoutError } from './TimeoutError';

const ANSWER_TIME_LIMIT_MS = 30_000;

/** A limit on the total time, for `rawApiRequest` and for several requests together. `apiRequest` has its own. */
export function withTotalTimeout<T>(request: (signal: AbortSignal) => Promise<T>): Promise<T> {
  return withTimeLimit(ANSWER_TIME_LIMIT_MS, (signal) =>
    request(signal).catch((error: unknown) => {
      throw signal.aborted ? new TimeoutError() : error;
    }),
  );
}
