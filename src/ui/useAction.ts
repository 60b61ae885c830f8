import { useRef, useState } from 'react';
import { failureText } from '@/i18n/failureText';
import { translate, type TextKey } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';
import { useMissedFailureReport } from './missedFailures';
import { useStableCallback } from './useStableCallback';
import { isUnderWay, noteWork, useIsUnderWay } from './workUnderWay';

/** The text for a failure that has none of its own, or a function that words every failure. */
type Wording = TextKey | ((failure: unknown) => string);

type Options<Value> = {
  /** Keeps the error until a run succeeds. By default the start of the next one clears it. */
  keepsError?: boolean;
  /** Takes every call, for changes that show before they are saved. */
  overlaps?: boolean;
  /**
   * Names work that must not start twice: a screen that is closed and opened again while it runs is busy at once. If
   * the name depends on the value, the screen has to ask `useIsUnderWay` for the value that it shows.
   */
  workId?: string | ((value: Value) => string);
  /** False while the overlay with the error line is closed. */
  isShown?: boolean;
  /** Names a failure that shows on another screen, where the wording wouldn't say what it is about. */
  whatFailed?: TextKey | ((value: Value) => TextKey);
  /** For what changes nothing: a refresh, playback, the way to another screen. Also for signing in. */
  mayFailUnseen?: boolean;
};

/**
 * Runs what the user tapped: it is busy at once, ignores another `run` until the first has ended, and words the failure.
 * A run goes on when its screen closes, and a failure then shows on whatever screen is open. Throw an `Error` with a
 * text for the user to report a failure of your own.
 */
export function useAction<Value = void>(
  action: (value: Value) => Promise<unknown>,
  wording: Wording,
  {
    keepsError = false,
    overlaps = false,
    workId,
    isShown = true,
    whatFailed,
    mayFailUnseen = false,
  }: Options<Value> = {},
) {
  const { t } = useTranslation();
  // The state would come too late for a second call before the next render.
  const runCount = useRef(0);
  const [running, setRunning] = useState<{ value: Value }>();
  const [failure, setFailure] = useState<{ reason: unknown }>();
  const isBusyElsewhere = useIsUnderWay(typeof workId === 'string' ? workId : undefined);
  const startReport = useMissedFailureReport(isShown);

  const describe = (reason: unknown, lookUp = t) =>
    typeof wording === 'function' ? wording(reason) : failureText(reason, lookUp(wording));

  function describeElsewhere(reason: unknown, value: Value) {
    const why = describe(reason, translate);
    const named = typeof whatFailed === 'function' ? whatFailed(value) : whatFailed;
    const key = named ?? (typeof wording === 'string' ? wording : undefined);
    return { what: key ? translate(key) : why, why };
  }

  async function attempt(value: Value): Promise<void> {
    const work = typeof workId === 'function' ? workId(value) : workId;
    if ((runCount.current > 0 || isUnderWay(work)) && !overlaps) return;
    runCount.current += 1;
    const noteEnd = work === undefined ? undefined : noteWork(work);
    setRunning({ value });
    if (!keepsError) setFailure(undefined);
    const reportIfMissed = startReport();
    try {
      await action(value);
      if (keepsError) setFailure(undefined);
    } catch (reason) {
      const isReported = !mayFailUnseen && reportIfMissed(describeElsewhere(reason, value));
      if (!isReported) setFailure({ reason });
    }
    noteEnd?.();
    runCount.current -= 1;
    if (runCount.current === 0) setRunning(undefined);
  }
  const run = useStableCallback((value: Value) => void attempt(value));

  return {
    /** Keeps its identity from render to render. */
    run,
    busy: running !== undefined || isBusyElsewhere,
    /** What the running call was given: which of several buttons shows the spinner. */
    busyWith: running?.value,
    error: failure ? describe(failure.reason) : null,
    clearError: () => setFailure(undefined),
  };
}
