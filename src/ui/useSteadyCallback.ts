import { useCallback, useLayoutEffect, useRef } from 'react';

/** Returns a stable function that calls the newest `callback`, or undefined while there is no callback. */
export function useSteadyCallback<Args extends unknown[]>(callback: (...args: Args) => void): (...args: Args) => void;
export function useSteadyCallback<Args extends unknown[]>(
  callback: ((...args: Args) => void) | undefined,
): ((...args: Args) => void) | undefined;
export function useSteadyCallback<Args extends unknown[]>(
  callback: ((...args: Args) => void) | undefined,
): ((...args: Args) => void) | undefined {
  const newest = useRef(callback);
  useLayoutEffect(() => {
    newest.current = callback;
  });
  const steady = useCallback((...args: Args) => newest.current?.(...args), []);
  return callback && steady;
}
