import { useRef, useState } from 'react';
import { failureText } from '@/i18n/failureText';
import type { TextKey } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';
import { useSteadyCallback } from './useSteadyCallback';

/** The text for a failure that has none of its own, or a function that words every failure. */
type Wording = TextKey | ((failure: unknown) => string);

type Options = {
  /** Keeps the error until a run succeeds. By default the next run hides it. */
  keepsError?: boolean;
  /** Takes every call, for changes that show before they are saved. The error is that of the run that ended last. */
  overlaps?: boolean;
};

/**
 * Runs what the user tapped: it is busy at once, ignores another `run` until the first has ended, and words the failure.
 * A run goes on when its screen closes. Throw an `Error` with a text for the user to report a failure of your own.
 */
export function useAction<Value = void>(
  action: (value: Value) => Promise<unknown>,
  wording: Wording,
  { keepsError = false, overlaps = false }: Options = {},
) {
  const { t } = useTranslation();
  const newest = useRef<object>(null);
  const [running, setRunning] = useState<{ value: Value }>();
  const [failure, setFailure] = useState<{ reason: unknown }>();

  async function attempt(value: Value): Promise<void> {
    // The state would come too late for a second call before the next render.
    if (newest.current && !overlaps) return;
    const call = { value };
    newest.current = call;
    setRunning(call);
    try {
      await action(value);
      setFailure(undefined);
    } catch (reason) {
      setFailure({ reason });
    }
    if (newest.current !== call) return;
    newest.current = null;
    setRunning(undefined);
  }
  const run = useSteadyCallback((value: Value) => void attempt(value));

  const describe = (reason: unknown) =>
    typeof wording === 'function' ? wording(reason) : failureText(reason, t(wording));
  return {
    /** Keeps its identity from render to render. */
    run,
    busy: running !== undefined,
    /** What the running call was given: which of several buttons shows the spinner. */
    busyWith: running?.value,
    error: failure && (keepsError || !running) ? describe(failure.reason) : null,
    clearError: () => setFailure(undefined),
  };
}
