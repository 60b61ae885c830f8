import { useEffect, useState } from 'react';

/** A little over three seconds, so that a request that takes three still comes in time. */
const LONGEST_WAIT_MS = 3500;

/**
 * Whether content that `isReady` may show. It waits until what belongs above or into it is complete, too, since a late
 * part would push it away under the finger. It waits for three seconds at most, and once shown it stays.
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
