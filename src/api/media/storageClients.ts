import { rawApiRequest } from '@/api/client/apiRequest';
import { readText, withIdleTimeout } from '@/api/client/idleTimeout';
import { createGalleryStorageClient, createPlaylistStorageClient } from '@/core/media/storage/collectionClients';
import { createMediaShareClient } from '@/core/media/storage/createMediaShareClient';
import { createMusicStorageClient, createVideoStorageClient } from '@/core/media/storage/itemClients';
import type { MediaStorageTransport } from '@/core/media/storage/transport';
import { parseJson } from '@/core/values/parseJson';
import { logWarning } from '@/platform/log';

// `rawApiRequest` adds address and token, and throws for a refusal before a client's own texts come into play.
const transport: MediaStorageTransport = {
  fetch: (path, { method, headers, body }) =>
    withIdleTimeout(async (signal, heard) => {
      const response = await rawApiRequest(path, { method, headers, body, signal });
      // The body is read here, so that the limit also covers an answer that stalls half way.
      const text = await readText(response, heard);
      const { ok, status, statusText } = response;
      return { ok, status, statusText, json: async () => parseJson(text) };
    }),
  warn: logWarning,
};

export const galleryApi = createGalleryStorageClient(transport);
export const playlistApi = createPlaylistStorageClient(transport);
export const musicStorageApi = createMusicStorageClient(transport);
export const videoStorageApi = createVideoStorageClient(transport);
export const mediaShareApi = createMediaShareClient(transport);
