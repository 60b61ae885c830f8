import { sessionSignal } from '@/api/session/sessionSignal';
import { isAbsoluteAddress } from '@/core/auth/portalAddress';
import { rawApiRequest } from './apiRequest';

export interface DownloadedFile {
  bytes: Uint8Array<ArrayBuffer>;
  mimeType: string | null;
}

/** A large file may take any time, as long as something keeps coming. */
const SILENCE_LIMIT_MS = 60_000;

async function requestFile(uri: string, accept: string, signal: AbortSignal): Promise<Response> {
  if (!isAbsoluteAddress(uri)) return rawApiRequest(uri, { headers: { Accept: accept }, signal });
  const response = await fetch(uri, { signal });
  if (!response.ok) throw new Error(`Download failed with status ${response.status}`);
  return response;
}

async function readBytes(response: Response, onPiece: () => void): Promise<Uint8Array<ArrayBuffer>> {
  if (!response.body) return new Uint8Array(await response.arrayBuffer());
  const reader = response.body.getReader();
  const pieces: Uint8Array[] = [];
  for (let next = await reader.read(); !next.done; next = await reader.read()) {
    pieces.push(next.value);
    onPiece();
  }
  const bytes = new Uint8Array(pieces.reduce((length, piece) => length + piece.length, 0));
  let offset = 0;
  for (const piece of pieces) {
    bytes.set(piece, offset);
    offset += piece.length;
  }
  return bytes;
}

/**
 * Reads a whole file: a portal path with the user's token, an absolute address without it. It fails when the session
 * ends meanwhile, so that no caller keeps a file for a user who has gone.
 */
export async function downloadFile(
  uri: string,
  { accept = '*/*', signal }: { accept?: string; signal?: AbortSignal } = {},
): Promise<DownloadedFile> {
  const controller = new AbortController();
  const abort = () => controller.abort();
  const reasonsToStop = [sessionSignal(), signal];
  for (const reason of reasonsToStop) reason?.addEventListener('abort', abort);
  let timer = setTimeout(abort, SILENCE_LIMIT_MS);
  const heardSomething = () => {
    clearTimeout(timer);
    timer = setTimeout(abort, SILENCE_LIMIT_MS);
  };
  const wasCancelled = () => reasonsToStop.some((reason) => reason?.aborted);

  try {
    const response = await requestFile(uri, accept, controller.signal);
    const bytes = await readBytes(response, heardSomething);
    if (wasCancelled()) throw new Error('The download was cancelled.');
    return { bytes, mimeType: response.headers.get('Content-Type') };
  } catch (error) {
    throw controller.signal.aborted && !wasCancelled() ? new Error('The server did not answer in time.') : error;
  } finally {
    clearTimeout(timer);
    for (const reason of reasonsToStop) reason?.removeEventListener('abort', abort);
  }
}
