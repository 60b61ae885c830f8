import { defineFake } from '@/platform/fakes';
import type { StreamingFetch } from './streamingFetch';

/** Goes to the real network (the local portal) until a test puts a script of its own into `respond`. */
export const fakeStreamingFetch = defineFake((): { respond: StreamingFetch } => ({
  respond: (url, request) => fetch(url, request),
}));

export const streamingFetch: StreamingFetch = (url, request) => fakeStreamingFetch.respond(url, request);
