import { withTimeLimit } from '@/platform/wait';
import type { AuthProxy } from './authProxy';

const TIME_LIMIT_MS = 3000;
/** Between two reloads. */
const PAUSE_MS = 60_000;

/**
 * Asks for the page itself: if it still comes from the app's own server, a reload would change nothing. The request
 * accepts HTML, since some servers send the page only to those who want it, and JSON, since some proxies answer 401
 * only to those who take it. The query keeps the answer from taking the page's place in Chromium's cache, which ignores
 * `no-store` and would show it when the tab is restored.
 */
async function isSignedOut(signal: AbortSignal): Promise<boolean> {
  const headers = { Accept: 'text/html, application/json' };
  const loadPage = (redirect: RequestRedirect) =>
    fetch('?page', { mode: 'same-origin', redirect, cache: 'no-store', headers, signal });
  const answer = await loadPage('manual');
  if (answer.type !== 'opaqueredirect') return answer.status === 401;
  // A server may have reasons to redirect within its own host. A redirect to another host fails in this mode: that is
  // the proxy's sign-in.
  return loadPage('follow').then(
    ({ status }) => status === 401,
    () => !signal.aborted,
  );
}

const startedAt = Date.now();

/**
 * A page that has just been reloaded came through, so it is signed in, whatever its server answers. Reloading again
 * might never end.
 */
function hasJustBeenReloaded(): boolean {
  const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  // While a laptop sleeps, only the date goes on, and that may be set back.
  const ageMs = Math.max(performance.now(), Date.now() - startedAt);
  return navigation?.type === 'reload' && ageMs < PAUSE_MS;
}

let reloadedAt = -Infinity;

export const authProxy: AuthProxy = {
  async reloadIfSignedOut() {
    if (hasJustBeenReloaded()) return false;
    const mustReload = await withTimeLimit(TIME_LIMIT_MS, isSignedOut).catch(() => false);
    // The way to the proxy's sign-in may take seconds, and another reload would begin it anew.
    const isLeaving = performance.now() - reloadedAt < PAUSE_MS;
    // A hidden tab waits: once somebody has signed in through another one, it goes on by itself.
    if (mustReload && !isLeaving && document.visibilityState === 'visible') {
      reloadedAt = performance.now();
      location.reload();
    }
    return mustReload;
  },
};
