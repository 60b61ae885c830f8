import { QueryClient } from '@tanstack/react-query';
import { TimeoutError } from './client/TimeoutError';

/** A second wait for a silent portal would only double the time before the user is told. */
const retryOnce = (failures: number, error: Error) => failures < 1 && !(error instanceof TimeoutError);

/** The app's one server-state cache. A module value, so that queues and stores outside React reach it too. */
export const queryClient = new QueryClient({
  defaultOptions: {
    // By default the cache pauses while a browser reports "offline", and spinners would never end.
    queries: { retry: retryOnce, staleTime: 30_000, networkMode: 'always' },
    mutations: { networkMode: 'always' },
  },
});

/** Leaves out what no screen shows now. */
export function refetchFailedQueries(): void {
  void queryClient.refetchQueries({ type: 'active', predicate: ({ state }) => state.status === 'error' });
}
