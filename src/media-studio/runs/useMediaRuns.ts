import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useMemo, useSyncExternalStore } from 'react';
import { fetchMediaRuns } from '@/api/media/runs';
import { queryKeys } from '@/api/queryKeys';
import { flattenRuns } from '@/core/media/runs/runFeed';
import { createRunHolder, type CachedRuns } from './createRunHolder';

const POLL_INTERVAL_MS = 12_000;

const pollRuns = async (): Promise<CachedRuns> => ({ ...(await fetchMediaRuns()), isPolled: true });
const selectIsPolled = ({ isPolled }: CachedRuns) => isPolled;

/** False until the list has been read, or couldn't be. It reads nothing itself, and renders its caller only once. */
export function useAreRunsSettled(): boolean {
  const { data, error } = useQuery({
    queryKey: queryKeys.mediaRuns,
    queryFn: pollRuns,
    select: selectIsPolled,
    enabled: false,
  });
  return data === true || Boolean(error);
}

export type MediaRuns = ReturnType<typeof useMediaRuns>;

/** The user's runs, kept live by a poll and by an event stream of this hook's own. */
export function useMediaRuns() {
  const cache = useQueryClient();
  const holder = useMemo(() => createRunHolder(cache), [cache]);
  const runs = useSyncExternalStore(holder.subscribe, holder.getRuns);
  const flatRuns = useMemo(() => flattenRuns(runs), [runs]);
  const {
    data: isPolled = false,
    error,
    isFetching,
    refetch,
  } = useQuery({ queryKey: queryKeys.mediaRuns, queryFn: pollRuns, select: selectIsPolled });

  // `refetchInterval` starts over at each write to the entry, so a busy stream would put the poll off for good.
  useEffect(() => {
    const timer = setInterval(() => void refetch({ cancelRefetch: false }), POLL_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [refetch]);

  return { runs, flatRuns, isPolled, error, isFetching, refetch };
}
