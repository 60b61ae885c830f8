import { MINUTE_MS } from '@/core/time/units';
import { appState } from '@/platform/appState/appState';

const listeners = new Set<() => void>();
let stop = () => {};

function start(): () => void {
  const tick = () => listeners.forEach((listener) => listener());
  const timer = setInterval(tick, MINUTE_MS);
  // In the background the timer may stand still.
  const unsubscribe = appState.subscribe(tick);
  return () => {
    clearInterval(timer);
    unsubscribe();
  };
}

/** Calls the listener every minute and when the app comes back, until the returned function is called. */
export function subscribeToMinutes(listener: () => void): () => void {
  if (listeners.size === 0) stop = start();
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
    if (listeners.size === 0) stop();
  };
}
