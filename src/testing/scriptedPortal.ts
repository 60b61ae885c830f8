import { onTestFinished, vi } from 'vitest';
import { parseJson } from '@/core/values/parseJson';

export type SentRequest = { method: string; url: string; path: string; headers: Headers; body: unknown };

/**
 * Stands in for the network until the test ends, for tests that must decide each answer and its moment.
 * Returns the list of requests sent so far.
 */
export function scriptPortal(answer: (request: SentRequest) => Response | Promise<Response>): SentRequest[] {
  const sent: SentRequest[] = [];
  vi.stubGlobal('fetch', async (url: string, { method = 'GET', headers, body, signal }: RequestInit = {}) => {
    signal?.throwIfAborted();
    const { pathname, search } = new URL(url);
    const request = {
      method,
      url,
      path: pathname + search,
      headers: new Headers(headers),
      body: typeof body === 'string' ? (parseJson(body) ?? body) : body,
    };
    sent.push(request);
    const aborted = new Promise<never>((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)));
    return Promise.race([(async () => answer(request))(), aborted]);
  });
  onTestFinished(() => void vi.unstubAllGlobals());
  return sent;
}

export function jsonAnswer(body: unknown, status = 200, headers?: HeadersInit): Response {
  return Response.json(body, { status, headers });
}

export function idTokenWith(claims: object): string {
  return `header.${Buffer.from(JSON.stringify(claims)).toString('base64url')}.signature`;
}
