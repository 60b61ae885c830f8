import { useLayoutEffect, useRef } from 'react';

/** When the component appeared, or `state` last changed. */
export function useChangeTime(state?: unknown) {
  const time = useRef(0);
  useLayoutEffect(() => {
    time.current = Date.now();
  }, [state]);
  return time;
}
