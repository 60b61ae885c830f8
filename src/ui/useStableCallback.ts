import { useCallback, useLayoutEffect, useRef } from 'react';

/** Returns a stable function that calls the newest `callback`, or undefined while there is no callback. */
export function useStableCallback<Args extends unknown[], Result>(
  callback: (...args: Args) => Result,
): (...args: Args) => Result;
export function useStableCallback<Args extends unknown[], Result>(
  callback: ((...args: Args) => Result) | undefined,
): ((...args: Args) => Result) | undefined;
export function useStableCallback<Args extends unknown[], Result>(
  callback: ((...args: Args) => Result) | undefined,
): ((...args: Args) => Result | undefined) | undefined {
  const newest = useRef(callback);
  useLayoutEffect(() => {
    newest.current = callback;
  });
  const stable = useCallback((...args: Args) => newest.current?.(...args), []);
  return callback && stable;
}
