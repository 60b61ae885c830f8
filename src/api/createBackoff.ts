import { addNetworkStatusListener } from '@/api/client/networkStatus';
import { queryClient } from '@/api/queryClient';
import { untilForeground, whileInForeground } from '@/platform/appState/foreground';
import { wait } from '@/platform/wait';
import { withJitter } from './withJitter';

const FIRST_PAUSE_MS = 1000;
const MAX_PAUSE_MS = 30_000;

let isPortalOutOfReach = false;
const sleepers = new Set<() => void>();

addNetworkStatusListener(({ type }) => {
  const isBack = isPortalOutOfReach && type === 'success';
  isPortalOutOfReach = type === 'failure';
  if (isBack) for (const wake of sleepers) wake();
});

async function sleep(ms: number, signal: AbortSignal, afterFailure: boolean): Promise<void> {
  const woken = new AbortController();
  const wake = () => woken.abort();
  // A portal that answers 503 counts as reachable, so only a good read, on any screen, shows that it works again.
  const unsubscribe = queryClient.getQueryCache().subscribe((event) => {
    if (afterFailure && event.type === 'updated' && event.action.type === 'success' && !event.action.manual) wake();
  });
  sleepers.add(wake);
  signal.addEventListener('abort', wake);
  if (!signal.aborted) await wait(ms, woken.signal);
  sleepers.delete(wake);
  unsubscribe();
}

/**
 * Returns the pause between the tries of a read. It doubles up to 30 s, lasts for as long as the app is away, and
 * ends at once when the app or the portal comes back, or `signal` aborts. The first good read resets it.
 */
export function createBackoff(signal: AbortSignal): (lastTry: { hasFailed: boolean }) => Promise<void> {
  let pauseMs = FIRST_PAUSE_MS;
  let hadFailed = false;
  return async ({ hasFailed }) => {
    if (hadFailed && !hasFailed) pauseMs = FIRST_PAUSE_MS;
    hadFailed = hasFailed;
    await whileInForeground(signal, (foreground) => sleep(withJitter(pauseMs), foreground, hasFailed));
    await untilForeground(signal);
    pauseMs = Math.min(pauseMs * 2, MAX_PAUSE_MS);
  };
}
