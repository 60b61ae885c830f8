import { fromNetwork } from '@/core/portal/networkErrors';
import { TimeoutError } from './TimeoutError';

const IDLE_TIMEOUT_MS = 30_000;
/** For the start of a run. The portal answers with its id at once, and makes the picture, track or video afterwards. */
export const RUN_START_LIMIT_MS = 2 * 60_000;
/** For what is answered only when it is done. A phone may not notice that the connection has died meanwhile. */
export const LONG_WORK_LIMIT_MS = 10 * 60_000;

type Options = {
  limitMs?: number;
  /** What the request sends. A large one has a longer limit, until `unwanted` aborts. */
  body?: unknown;
  unwanted?: AbortSignal;
  cancelledBy?: (AbortSignal | null | undefined)[];
};

/** A weak mobile line takes two seconds for 10 kB, and the server can't answer before it has the whole request. */
function timeToSend(body: unknown): number {
  const size = typeof body === 'string' ? new TextEncoder().encode(body).length : 0;
  return Math.floor(size / 10_000) * 2000;
}

/**
 * Fails a request with `TimeoutError` once the server has been silent for too long. It is not a total: `request` calls
 * `heard` for every piece of the answer, so a large one may take as long as it keeps coming.
 */
export async function withIdleTimeout<T>(
  request: (signal: AbortSignal, heard: () => void) => Promise<T>,
  { limitMs = IDLE_TIMEOUT_MS, body, unwanted, cancelledBy = [] }: Options = {},
): Promise<T> {
  const controller = new AbortController();
  const wasCancelled = () => cancelledBy.some((signal) => signal?.aborted);
  const abort = () => controller.abort(wasCancelled() ? undefined : new TimeoutError());
  function abortUnlessSending() {
    const stillSendingMs = unwanted?.aborted ? 0 : timeToSend(body);
    if (stillSendingMs === 0) return abort();
    timer = setTimeout(abort, stillSendingMs);
    unwanted?.addEventListener('abort', abort);
  }
  let timer = setTimeout(abortUnlessSending, limitMs);
  function heard() {
    clearTimeout(timer);
    timer = setTimeout(abort, limitMs);
  }
  for (const signal of cancelledBy) signal?.addEventListener('abort', abort);
  if (wasCancelled()) abort();

  try {
    return await request(controller.signal, heard);
  } catch (error) {
    throw controller.signal.aborted && !wasCancelled() ? new TimeoutError() : error;
  } finally {
    clearTimeout(timer);
    for (const signal of cancelledBy) signal?.removeEventListener('abort', abort);
  }
}

export async function readBytes(response: Response, heard: () => void): Promise<Uint8Array<ArrayBuffer>> {
  heard();
  if (!response.body) return new Uint8Array(await fromNetwork(response.arrayBuffer()));
  const reader = response.body.getReader();
  const pieces: Uint8Array[] = [];
  const readNext = () => fromNetwork(reader.read());
  for (let next = await readNext(); !next.done; next = await readNext()) {
    pieces.push(next.value);
    heard();
  }
  const bytes = new Uint8Array(pieces.reduce((length, piece) => length + piece.length, 0));
  let offset = 0;
  for (const piece of pieces) {
    bytes.set(piece, offset);
    offset += piece.length;
  }
  return bytes;
}

export async function readText(response: Response, heard: () => void): Promise<string> {
  return new TextDecoder().decode(await readBytes(response, heard));
}
