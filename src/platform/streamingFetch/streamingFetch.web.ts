import type { StreamingFetch } from './streamingFetch';

export const streamingFetch: StreamingFetch = (url, request) => fetch(url, { ...request, cache: 'no-store' });
