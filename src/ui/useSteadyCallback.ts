import { useCallback, useLayoutEffect, useRef } from 'react';

/** Returns a stable function that calls the newest `callback`, or undefined while there is no callback. */
export function useSteadyCallback<Args extends unknown[], Result>(
  callback: (...args: Args) => Result,
): (...args: Args) => Result;
export function useSteadyCallback<Args extends unknown[], Result>(
  callback: ((...args: Args) => Result) | undefined,
): ((...args: Args) => Result) | undefined;
export function useSteadyCallback<Args extends unknown[], Result>(
  callback: ((...args: Args) => Result) | undefined,
): ((...args: Args) => Result | undefined) | undefined {
  const newest = useRef(callback);
  useLayoutEffect(() => {
    newest.current = callback;
  });
  const steady = useCallback((...args: Args) => newest.current?.(...args), []);
  return callback && steady;
}
