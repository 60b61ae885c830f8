import { useLayoutEffect, useRef } from 'react';

/** When the component appeared, or `state` last changed, by `performance.now()`. */
export function useChangeTime(state?: unknown) {
  const time = useRef(0);
  useLayoutEffect(() => {
    time.current = performance.now();
  }, [state]);
  return time;
}
