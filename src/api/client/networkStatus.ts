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
 * Fetches, and reports to the listeners whether the network answered. A cancelled request reports nothing.
 * The browser keeps no copy: its cache outlasts the session, and lies open to whoever uses the device next.
 */
export async function trackedFetch(url: string, init: RequestInit): Promise<Response> {
  try {
    const response = await fromNetwork(fetch(url, { ...init, cache: 'no-store' }));
    networkStatus.emit({ type: 'success' });
    return response;
  } catch (error) {
    // On a phone a cancelled request fails with the same kind of error as a lost one: only the signal tells.
    if (!init.signal?.aborted && !isAbortError(error)) networkStatus.emit({ type: 'failure', error });
    throw error;
  }
}
