import { QueryClient } from '@tanstack/react-query';

/** The app's one server-state cache. A module value, so that queues and stores outside React reach it too. */
export const queryClient = new QueryClient({
  defaultOptions: {
    // Left to itself the cache pauses while a browser says "offline": a spinner without an end.
    queries: { retry: 1, staleTime: 30_000, networkMode: 'always' },
    mutations: { networkMode: 'always' },
  },
});
