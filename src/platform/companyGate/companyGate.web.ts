import { withTimeLimit } from '@/platform/wait';
import type { CompanyGate } from './companyGate';

const TIME_LIMIT_MS = 3000;

/** Asks for the page itself: where that still comes from the app's own server, a reload would change nothing. */
async function isClosed(signal: AbortSignal): Promise<boolean> {
  const loadPage = (redirect: RequestRedirect) => fetch(location.href, { redirect, cache: 'no-store', signal });
  const answer = await loadPage('manual');
  if (answer.type !== 'opaqueredirect') return answer.status === 401;
  // A server may have reasons to redirect within its own host. To another one, a browser doesn't follow.
  return loadPage('follow').then(
    ({ status }) => status === 401,
    () => !signal.aborted,
  );
}

export const companyGate: CompanyGate = {
  async reloadIfClosed() {
    const mustReload = await withTimeLimit(TIME_LIMIT_MS, isClosed).catch(() => false);
    // A hidden tab waits: once somebody has signed in through another one, it goes on by itself.
    if (mustReload && document.visibilityState === 'visible') location.reload();
    return mustReload;
  },
};
