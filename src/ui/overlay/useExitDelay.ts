import { useEffect, useEffectEvent } from 'react';

/** Calls `onGone` once `leaving` has been true for as long as the closing animation takes. */
export function useExitDelay(leaving: boolean, durationMs: number, onGone: () => void): void {
  const gone = useEffectEvent(onGone);
  useEffect(() => {
    if (!leaving) return undefined;
    const timer = setTimeout(() => gone(), durationMs);
    return () => clearTimeout(timer);
  }, [leaving, durationMs]);
}
