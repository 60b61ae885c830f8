import { useCallback, useRef, useState } from 'react';

/** Runs one task at a time. A second `run` is ignored even when it comes before the render that disables its button. */
export function useTask() {
  const isRunning = useRef(false);
  const [busy, setBusy] = useState(false);

  const run = useCallback((task: () => Promise<unknown>, onFailure: (failure: unknown) => void): void => {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    void task()
      .catch(onFailure)
      .finally(() => {
        isRunning.current = false;
        setBusy(false);
      });
  }, []);

  return { busy, run };
}
