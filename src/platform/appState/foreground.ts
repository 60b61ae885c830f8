import { appState, type AppStatus } from '@/platform/appState/appState';

const isActive = (status: AppStatus) => status === 'active';

/**
 * Calls back once, possibly at once, when the app's state fits or `signal` aborts. Returns the function that
 * stops it.
 */
function watch(fits: (status: AppStatus) => boolean, signal: AbortSignal, callback: () => void): () => void {
  const fire = () => {
    stop();
    callback();
  };
  const unsubscribe = appState.subscribe((status) => fits(status) && fire());
  const stop = () => {
    unsubscribe();
    signal.removeEventListener('abort', fire);
  };
  signal.addEventListener('abort', fire);
  if (signal.aborted || fits(appState.current())) fire();
  return stop;
}

export function untilForeground(signal: AbortSignal): Promise<void> {
  return new Promise((resolve) => watch(isActive, signal, resolve));
}

/** Runs `task` with a signal that aborts with `signal`, and whenever the app isn't in the foreground. */
export async function whileInForeground<T>(signal: AbortSignal, task: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const controller = new AbortController();
  const stop = watch(
    (status) => !isActive(status),
    signal,
    () => controller.abort(),
  );
  try {
    return await task(controller.signal);
  } finally {
    stop();
  }
}
