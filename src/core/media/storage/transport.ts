import { asRecord, nonBlankText, type UnknownRecord } from '@/core/values/narrow';

type Credentials = 'omit' | 'same-origin' | 'include';
type HeaderFields = Record<string, string>;

export type MediaStorageRequest = {
  method?: string;
  headers: HeaderFields;
  body?: string;
  credentials?: Credentials;
  cache?: 'no-store';
};
export type MediaStorageResponse = { ok: boolean; status: number; statusText: string; json(): Promise<unknown> };

/** Gets a tag and a text, never an answer: that may hold a public link. */
export type Warn = (tag: string, text: string) => void;

/** How the storage clients reach the portal. */
export type MediaStorageTransport = {
  fetch(url: string, request: MediaStorageRequest): Promise<MediaStorageResponse>;
  baseUrl?: string;
  getAuthHeaders?: () => Promise<HeaderFields>;
  credentials?: Credentials;
  warn?: Warn;
};

export type StorageCall = Omit<MediaStorageRequest, 'headers' | 'body'> & { path: string; body?: UnknownRecord };

export async function resolveMediaStorageHeaders(
  transport: MediaStorageTransport,
  extra?: HeaderFields,
): Promise<HeaderFields> {
  return { 'Content-Type': 'application/json', ...(await transport.getAuthHeaders?.()), ...extra };
}

export const mediaStorageUrl = (transport: MediaStorageTransport, path: string) => (transport.baseUrl ?? '') + path;

export async function sendCall(transport: MediaStorageTransport, { path, body, ...request }: StorageCall) {
  const headers = await resolveMediaStorageHeaders(transport);
  return transport.fetch(mediaStorageUrl(transport, path), { ...request, headers, body: body && JSON.stringify(body) });
}

/** A body that is no JSON object fails with `failure`: it must not pass for an empty list. */
export async function readAnswer(response: MediaStorageResponse, failure: string): Promise<UnknownRecord> {
  const answer = asRecord(await response.json().catch(() => undefined));
  if (!answer) throw new Error(failure);
  return answer;
}

/** A service may refuse under a good status and say so in its body. The thrown text is `failure` when it gives none. */
export function requireSuccess(answer: unknown, failure = ''): void {
  const { success, error } = asRecord(answer) ?? {};
  if (success === false) throw new Error(nonBlankText(error) ?? failure);
}

/** Requests for the services that explain a refusal in their body's `error`. */
export function createRequests(transport: MediaStorageTransport) {
  async function send(failure: string, call: StorageCall): Promise<MediaStorageResponse> {
    const response = await sendCall(transport, { credentials: transport.credentials ?? 'same-origin', ...call });
    if (response.ok) return response;
    throw new Error(nonBlankText((await readAnswer(response, failure)).error) ?? failure);
  }
  return {
    send: async (failure: string, call: StorageCall): Promise<void> => {
      const response = await send(failure, call);
      // Most of these answers have no body.
      requireSuccess(await response.json().catch(() => undefined), failure);
    },
    read: async (failure: string, call: StorageCall) => {
      const answer = await readAnswer(await send(failure, call), failure);
      requireSuccess(answer, failure);
      return answer;
    },
  };
}
