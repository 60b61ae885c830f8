import { fetch } from 'expo/fetch';

export interface StreamingRequest {
  method?: string;
  headers?: Record<string, string>;
  body?: string | FormData;
  signal?: AbortSignal;
}

export type StreamingResponse = Pick<Response, 'ok' | 'status' | 'statusText' | 'headers' | 'body' | 'text'>;

/** A request whose answer can be read piece by piece. React Native's own `fetch` only returns the whole body. */
export type StreamingFetch = (url: string, request: StreamingRequest) => Promise<StreamingResponse>;

/** By itself Android asks for Brotli too, and unpacks it in pieces so large that an answer shows only as a whole. */
export const streamingFetch: StreamingFetch = (url, request) =>
  fetch(url, { ...request, headers: { ...request.headers, 'Accept-Encoding': 'gzip' } });
