import { bindSession, type BoundSession } from '@/api/session/bindSession';
import { hasSessionEnded } from '@/api/session/tokenStore';
import { parseJson, requireJson } from '@/core/values/parseJson';
import { stringifyJson } from '@/core/values/stringifyJson';
import { ApiError } from './ApiError';
import { getBaseUrl } from './baseUrl';
import { confirmStatus } from './confirmStatus';
import { assertRefreshWorks } from './FailedRefreshError';
import { formatApiErrorMessage } from './formatApiErrorMessage';
import { readText, withIdleTimeout } from './idleTimeout';
import { trackedFetch } from './networkStatus';

export type ApiRequestOptions = RequestInit & {
  /** Sends the request without a token, and without a refresh or retry after a 401. */
  skipAuth?: boolean;
  retryOnUnauthorized?: boolean;
  /** For how long the portal may be silent in `apiRequest`, where the usual limit is too short. */
  limitMs?: number;
};

function buildHeaders({ headers: given, body }: RequestInit, token: string | undefined): Headers {
  const headers = new Headers(given);
  if (!headers.has('Accept')) headers.set('Accept', 'application/json');
  // A form's content type holds its boundary, which only the platform knows.
  if (body && !(body instanceof FormData) && !headers.has('Content-Type')) {
    headers.set('Content-Type', 'application/json');
  }
  if (token) headers.set('Authorization', `Bearer ${token}`);
  return headers;
}

/** A cancelled request stops waiting for the shared refresh, which goes on for the others. */
function unlessAborted<T>(pending: Promise<T>, signal: RequestInit['signal']): Promise<T> {
  if (!signal) return pending;
  return new Promise((resolve, reject) => {
    const abort = () => reject(Object.assign(new Error('The request was cancelled.'), { name: 'AbortError' }));
    if (signal.aborted) abort();
    signal.addEventListener('abort', abort);
    void pending.then(resolve, reject).finally(() => signal.removeEventListener('abort', abort));
  });
}

async function readErrorPayload(response: Response): Promise<unknown> {
  const text = await response.text().catch(() => undefined);
  const json = text === undefined ? undefined : parseJson(text);
  return json === undefined ? text : json;
}

const isSessionExpired = ({ status, headers }: Response) => status === 401 && headers.get('X-Session-Expired') === '1';

async function assertResponse(response: Response, session: BoundSession, sentToken?: string): Promise<Response> {
  if (response.ok) return response;
  const { status } = response;
  const payload = await readErrorPayload(response);
  const sessionExpired = isSessionExpired(response);
  if (sessionExpired) await session.forceLogout(sentToken);
  throw new ApiError(formatApiErrorMessage(payload, status), status, payload, sessionExpired);
}

/**
 * Sends `path` to the current portal with the user's token and returns the 2xx response, body unread.
 * Any other status throws `ApiError`; a network error passes on unchanged. It has no time limit of its own: take the
 * signal from `withTotalTimeout` or `withIdleTimeout`.
 */
export async function rawApiRequest(
  path: string,
  options: ApiRequestOptions & { signal: AbortSignal },
): Promise<Response> {
  const { skipAuth = false, retryOnUnauthorized = true, limitMs: _noLimitHere, ...init } = options;
  const session = bindSession();
  // Without the slash, a path from the server such as ".other.example/x" would carry the token to another host.
  const baseUrl = await getBaseUrl();
  const url = baseUrl + (path.startsWith('/') ? path : `/${path}`);
  const send = (token?: string) =>
    confirmStatus(404, baseUrl, () => trackedFetch(url, { ...init, headers: buildHeaders(init, token) }), init.signal);

  const token = skipAuth ? undefined : await unlessAborted(session.freshAccessToken(), init.signal);
  // A screen may render once more after a sign-out, and would read its emptied cache entry again.
  if (!skipAuth && !token && hasSessionEnded()) throw new ApiError('You are signed out.', 401);
  const response = await send(token);

  if (response.status === 401 && retryOnUnauthorized && !skipAuth) {
    const outcome = await unlessAborted(session.refresh(), init.signal);
    const newToken = outcome.kind === 'refreshed' && outcome.tokens.accessToken;
    if (newToken) return assertResponse(await send(newToken), session, newToken);
    if (!isSessionExpired(response)) assertRefreshWorks(outcome);
  }
  return assertResponse(response, session, token);
}

/**
 * The parsed JSON answer, or nothing for an empty body. Its reader narrows it (`core/values/narrow`): one record of the
 * wrong shape must not break a screen. Throws `TimeoutError` when the portal stays silent.
 */
export async function apiRequest(path: string, options?: ApiRequestOptions): Promise<unknown> {
  async function request(signal: AbortSignal, heard: () => void): Promise<string> {
    return readText(await rawApiRequest(path, { ...options, signal }), heard);
  }
  const { limitMs, body, signal: cancelled } = options ?? {};
  const text = await withIdleTimeout(request, { limitMs, body, cancelledBy: [cancelled] });
  return text === '' ? undefined : requireJson(text);
}

/** `apiRequest` with `body` as JSON. */
export function sendJson(
  method: 'POST' | 'PUT' | 'PATCH',
  path: string,
  body: unknown,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiRequest(path, { ...options, method, body: stringifyJson(body) });
}
