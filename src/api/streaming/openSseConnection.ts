import { ApiError } from '@/api/client/ApiError';
import { getBaseUrl } from '@/api/client/baseUrl';
import { bindSession } from '@/api/session/bindSession';
import { fromNetwork } from '@/core/portal/networkErrors';
import { createSSEParser } from '@/core/streaming/sse/createSSEParser';
import type { StreamEvent } from '@/core/streaming/types';
import { streamingFetch, type StreamingResponse } from '@/platform/streamingFetch/streamingFetch';
import { readEventStream } from './readEventStream';
import { SseAuthRetryError, SseHttpError } from './sseErrors';

export type SseConnectionOptions = {
  path: string;
  method?: string;
  body?: unknown;
  signal?: AbortSignal;
  retryOnUnauthorized?: boolean;
  onEvent: (event: StreamEvent) => void;
  /** Called for a parser error, after which the stream goes on, and for a lost network, before the promise rejects. */
  onError?: (error: unknown) => void;
  onAuthError?: () => void;
  /** Called whenever bytes arrive, keep-alives included. */
  onBytes?: () => void;
};

function buildAuthHeaders(token: string | undefined, hasBody: boolean): Record<string, string> {
  return {
    Accept: 'text/event-stream',
    ...(hasBody && { 'Content-Type': 'application/json' }),
    ...(token && { Authorization: `Bearer ${token}` }),
  };
}

/** The token is refreshed only after a 401: a stream must open at once. */
async function requestSse(options: SseConnectionOptions): Promise<StreamingResponse> {
  const { path, method = 'POST', signal, retryOnUnauthorized = true } = options;
  const session = bindSession();
  const url = (await getBaseUrl()) + (path.startsWith('/') ? path : `/${path}`);
  const body = options.body === undefined ? undefined : JSON.stringify(options.body);
  const send = (token: string | undefined) =>
    fromNetwork(streamingFetch(url, { method, body, signal, headers: buildAuthHeaders(token, body !== undefined) }));

  const token = await session.accessToken();
  const response = await send(token);
  if (response.status !== 401 || !retryOnUnauthorized) return response;

  const outcome = await session.refresh();
  if (outcome.kind === 'refreshed') return send(outcome.tokens.accessToken);
  if (outcome.kind === 'transient') throw new SseAuthRetryError();
  if (!outcome.loggedOut) await session.forceLogout(token);
  return response;
}

function bodyOf(response: StreamingResponse): ReadableStream<Uint8Array> {
  if (response.status === 401) throw new SseHttpError('Unauthorized', 401);
  if (response.headers.get('X-Session-Expired') === '1') throw new SseHttpError('Session expired', 401);
  if (!response.ok) throw new SseHttpError(`SSE connection failed: ${response.status}`, response.status);
  if (!response.body) throw new Error('SSE response did not expose a readable body');
  return response.body;
}

/** Reads an event stream of the portal. It completes when the stream ends, and quietly when it is aborted. */
export async function openSseConnection(options: SseConnectionOptions): Promise<void> {
  const { signal, onEvent, onError, onAuthError } = options;
  const parser = createSSEParser({
    fallbackToRaw: false,
    onError: (error) => onError?.(error),
    onEvent(event) {
      if (event.type === 'auth-error') throw new SseHttpError('Auth error', 401);
      if (!signal?.aborted) onEvent(event);
    },
  });

  try {
    await readEventStream(bodyOf(await requestSse(options)), parser, signal, options.onBytes);
  } catch (error) {
    if (signal?.aborted) return;
    if (!(error instanceof SseHttpError)) onError?.(error);
    const isAuthFailure =
      (error instanceof SseHttpError && error.status === 401) || (error instanceof ApiError && error.sessionExpired);
    if (isAuthFailure) onAuthError?.();
    throw error;
  }
}
