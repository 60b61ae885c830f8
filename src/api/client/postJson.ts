import { fromNetwork, isFromNetwork } from '@/core/portal/networkErrors';
import { authProxy } from '@/platform/authProxy/authProxy';
import { readText, withIdleTimeout } from './idleTimeout';

export const BAD_GATEWAY = 502;

/**
 * `fetch` for the calls that come before a session: no token, no refresh, no network status. The body is read here,
 * within the idle timeout.
 */
export function plainFetch(url: string, init: RequestInit = {}): Promise<Response> {
  return withIdleTimeout(
    async (signal, heard) => {
      const response = await fromNetwork(fetch(url, { ...init, signal }));
      const { status, headers } = response;
      return new Response((await readText(response, heard)) || null, { status, headers });
    },
    { cancelledBy: [init.signal] },
  );
}

/**
 * A company's own proxy (`authProxy`) may refuse in the portal's place. That says nothing about a password or a
 * session, so the caller gets a 502 instead.
 */
export async function postJson(url: string, body: unknown, signal?: AbortSignal): Promise<Response> {
  const answer = plainFetch(url, {
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
    signal,
  });
  const mayBeProxy = await answer.then(({ status }) => status === 401, isFromNetwork);
  return mayBeProxy && (await authProxy.reloadIfSignedOut()) ? new Response(null, { status: BAD_GATEWAY }) : answer;
}
