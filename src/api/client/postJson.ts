import { fromNetwork } from '@/core/portal/networkErrors';
import { readText, withSilenceLimit } from './silenceLimit';

/**
 * `fetch` for the calls that come before a session: no token, no refresh, no network status. The body is read here,
 * within the silence limit.
 */
export function plainFetch(url: string, init: RequestInit = {}): Promise<Response> {
  return withSilenceLimit(
    async (signal, heard) => {
      const response = await fromNetwork(fetch(url, { ...init, signal }));
      const { status, headers } = response;
      return new Response((await readText(response, heard)) || null, { status, headers });
    },
    { cancelledBy: [init.signal] },
  );
}

export function postJson(url: string, body: unknown, signal?: AbortSignal): Promise<Response> {
  return plainFetch(url, {
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
    signal,
  });
}
