import { LostResponseError } from '@/core/portal/LostResponseError';
import { isFromNetwork } from '@/core/portal/networkErrors';
import { isRecord } from '@/core/values/narrow';
import { ApiError } from './ApiError';
import { sendJson } from './apiRequest';
import { getBaseUrl } from './baseUrl';
import { FailedRefreshError } from './FailedRefreshError';
import { addNetworkStatusListener, trackedFetch } from './networkStatus';
import { TimeoutError } from './TimeoutError';
import { withTotalTimeout } from './withTotalTimeout';

/** A proxy answers with these when the portal behind it hasn't. The portal's own refusal has a record as its body. */
const GATEWAY_FAILURES = [502, 504];

function isAnswered(error: unknown): boolean {
  if (error instanceof FailedRefreshError) return true;
  if (error instanceof ApiError) return !GATEWAY_FAILURES.includes(error.status) || isRecord(error.payload);
  return !isFromNetwork(error) && !(error instanceof TimeoutError);
}

let hasLastRequestFailed = false;
addNetworkStatusListener(({ type }) => (hasLastRequestFailed = type === 'failure'));

/** Fails when the portal can't be reached. Any answer will do. */
async function requireConnection(): Promise<void> {
  const address = `${await getBaseUrl()}/api/config/public`;
  await withTotalTimeout((signal) => trackedFetch(address, { signal }));
}

/** Asks for work that mustn't be started twice by mistake. `limitMs` as in `apiRequest`. */
export async function startWork(path: string, body: unknown, limitMs: number): Promise<unknown> {
  // Without a connection nothing starts. If that weren't found out first, the user would be told that the work may have
  // started, and look for it in vain.
  if (hasLastRequestFailed || globalThis.navigator?.onLine === false) await requireConnection();
  try {
    return await sendJson('POST', path, body, { limitMs });
  } catch (error) {
    throw isAnswered(error) ? error : new LostResponseError('The answer got lost.');
  }
}
