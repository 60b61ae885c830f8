/*
 * The failures of changes that nobody could read where they were asked for, since that screen or overlay was out of
 * sight. The frame shows them over whatever is open. They end with the session.
 */
import { useContext, useEffect, useRef } from 'react';
import { create } from 'zustand';
import { IsVisibleStoreContext } from './layout/VisibilityProvider';

export type MissedFailure = { what: string; why: string };

type State = { session: object; failures: readonly MissedFailure[] };

/** An error that was on screen for less than this, as during a closing animation, counts as missed. */
const READING_TIME_MS = 600;

export const useMissedFailures = create<State>(() => ({ session: {}, failures: [] }));

export function closeMissedFailure(closed: MissedFailure): void {
  useMissedFailures.setState(({ failures }) => ({ failures: failures.filter((failure) => failure !== closed) }));
}

export function forgetMissedFailures(): void {
  useMissedFailures.setState({ session: {}, failures: [] });
}

/** Call it before the first `await`: what it returns reports nothing once the session has ended. */
export function missedFailureReporter(): (failure: MissedFailure) => void {
  const { session } = useMissedFailures.getState();
  return (failure) =>
    useMissedFailures.setState((now) => {
      const isKnown = now.failures.some(({ what, why }) => what === failure.what && why === failure.why);
      return now.session !== session || isKnown ? now : { failures: [...now.failures, failure] };
    });
}

/**
 * For a component that shows its own errors while it is in sight and `isShown`. Call the returned function when an
 * action starts, and what that returns when the action fails. The result is true if nobody can read the error in the
 * component, and it is reported elsewhere.
 */
export function useMissedFailureReport(isShown: boolean) {
  const visibility = useContext(IsVisibleStoreContext);
  const isReadable = useRef(false);
  const last = useRef<{ report: () => void; at: number }>(undefined);

  useEffect(() => {
    function follow(isVisible: boolean): void {
      isReadable.current = isVisible && isShown;
      if (isReadable.current || !last.current) return;
      if (performance.now() - last.current.at < READING_TIME_MS) last.current.report();
      last.current = undefined;
    }
    follow(visibility.getState());
    const unsubscribe = visibility.subscribe(follow);
    return () => {
      unsubscribe();
      follow(false);
    };
  }, [visibility, isShown]);

  return () => {
    const report = missedFailureReporter();
    last.current = undefined;
    return (failure: MissedFailure): boolean => {
      if (isReadable.current) last.current = { report: () => report(failure), at: performance.now() };
      else report(failure);
      return !isReadable.current;
    };
  };
}
