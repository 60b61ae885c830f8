import { createListeners } from '@/api/listeners';
import { fromNetwork } from '@/core/portal/networkErrors';
import { isAbortError } from '@/core/values/errors';

/** "success" stands for any HTTP answer, whatever its status. */
export type NetworkStatusEvent = { type: 'success' } | { type: 'failure'; error: unknown };

const networkStatus = createListeners<NetworkStatusEvent>();

export const addNetworkStatusListener = networkStatus.add;

/** For a probe that bypasses `trackedFetch` and was answered. */
export function reportPortalReachable(): void {
  networkStatus.emit({ type: 'success' });
}

/**
 * Fetches, and reports to the listeners whether the network answered. A cancelled request reports nothing. One that was
 * aborted with a `TimeoutError` does: on a weak line a phone never says by itself that there is no connection.
 * The browser keeps no copy: its cache outlasts the session, and lies open to whoever uses the device next.
 */
export async function trackedFetch(url: string, init: RequestInit): Promise<Response> {
  try {
    const response = await fromNetwork(fetch(url, { ...init, cache: 'no-store' }));
    networkStatus.emit({ type: 'success' });
    return response;
  } catch (error) {
    // On a phone a cancelled request fails with the same kind of error as a lost one: only the signal tells.
    const cause: unknown = init.signal?.aborted ? init.signal.reason : error;
    if (!isAbortError(cause)) networkStatus.emit({ type: 'failure', error: cause });
    throw error;
  }
}
