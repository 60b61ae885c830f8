import { useEffect, useState } from 'react';

/** Three seconds, and what a request that takes so long needs to come in just before the end. */
const LONGEST_WAIT_MS = 3500;

/**
 * Whether content that `isReady` may show. What belongs above or into it and comes late would push it away under the
 * finger, so it waits until that `isComplete`, for three seconds at most. Once shown, it stays.
 */
export function useShownTogether(isReady: boolean, isComplete: boolean): boolean {
  const [mayShow, setMayShow] = useState(isReady && isComplete);
  if (isReady && isComplete && !mayShow) setMayShow(true);

  const isWaiting = isReady && !mayShow;
  useEffect(() => {
    if (!isWaiting) return undefined;
    const timer = setTimeout(() => setMayShow(true), LONGEST_WAIT_MS);
    return () => clearTimeout(timer);
  }, [isWaiting]);
  return isReady && mayShow;
}
