import { fromNetwork } from '@/core/portal/networkErrors';
import type { SSEParser } from '@/core/streaming/sse/createSSEParser';

/** Feeds a response body to the parser until it ends. After an abort nothing more is delivered. */
export async function readEventStream(
  body: ReadableStream<Uint8Array>,
  parser: Pick<SSEParser, 'feed' | 'flush'> & Partial<SSEParser>,
  signal?: AbortSignal,
  onBytes?: () => void,
): Promise<void> {
  const reader = body.getReader();
  const decoder = new TextDecoder();
  const release = () => void reader.cancel().catch(() => undefined);
  signal?.addEventListener('abort', release);
  try {
    while (!signal?.aborted) {
      const { done, value } = await fromNetwork(reader.read());
      if (signal?.aborted) return;
      onBytes?.();
      // Without this, one event whose JSON never closes would swallow the rest of the stream.
      parser.checkPendingTimeout?.();
      parser.feed(decoder.decode(value, { stream: !done }));
      if (done) return parser.flush();
    }
  } finally {
    signal?.removeEventListener('abort', release);
    release();
  }
}
