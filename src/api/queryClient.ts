import { QueryClient } from '@tanstack/react-query';
import { TimeoutError } from './client/TimeoutError';

/** A second wait for a silent portal would only double the time before the user is told. */
const retryOnce = (failures: number, error: Error) => failures < 1 && !(error instanceof TimeoutError);

/** The app's one server-state cache. A module value, so that queues and stores outside React reach it too. */
export const queryClient = new QueryClient({
  defaultOptions: {
    // Left to itself the cache pauses while a browser says "offline": a spinner without an end.
    queries: { retry: retryOnce, staleTime: 30_000, networkMode: 'always' },
    mutations: { networkMode: 'always' },
  },
});
