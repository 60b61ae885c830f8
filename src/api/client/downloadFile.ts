import { sessionSignal } from '@/api/session/sessionSignal';
import { isAbsoluteAddress } from '@/core/auth/portalAddress';
import { fromNetwork } from '@/core/portal/networkErrors';
import { rawApiRequest } from './apiRequest';
import { readBytes, withIdleTimeout } from './idleTimeout';

export interface DownloadedFile {
  bytes: Uint8Array<ArrayBuffer>;
  mimeType: string | null;
}

/** A large file may take any time, as long as something keeps coming. */
const IDLE_TIMEOUT_MS = 60_000;

async function requestFile(uri: string, accept: string, signal: AbortSignal): Promise<Response> {
  if (!isAbsoluteAddress(uri)) return rawApiRequest(uri, { headers: { Accept: accept }, signal });
  const response = await fromNetwork(fetch(uri, { signal, cache: 'no-store' }));
  if (!response.ok) throw new Error(`Download failed with status ${response.status}`);
  return response;
}

/**
 * Reads a whole file: a portal path with the user's token, an absolute address without it. It fails when the session
 * ends meanwhile, so that no caller keeps a file for a user who has gone.
 */
export function downloadFile(
  uri: string,
  { accept = '*/*', signal }: { accept?: string; signal?: AbortSignal } = {},
): Promise<DownloadedFile> {
  const cancelledBy = [sessionSignal(), signal];
  return withIdleTimeout(
    async (limit, heard) => {
      const response = await requestFile(uri, accept, limit);
      const bytes = await readBytes(response, heard);
      if (limit.aborted) throw new Error('The download was cancelled.');
      return { bytes, mimeType: response.headers.get('Content-Type') };
    },
    { limitMs: IDLE_TIMEOUT_MS, cancelledBy },
  );
}
