import { rawApiRequest } from '@/api/client/apiRequest';
import { createGalleryStorageClient, createPlaylistStorageClient } from '@/core/media/storage/collectionClients';
import { createMediaShareClient } from '@/core/media/storage/createMediaShareClient';
import { createMusicStorageClient, createVideoStorageClient } from '@/core/media/storage/itemClients';
import type { MediaStorageTransport } from '@/core/media/storage/transport';
import { logWarning } from '@/platform/log';

// `rawApiRequest` adds address and token, and throws for a refusal before a client's own texts come into play.
const transport: MediaStorageTransport = {
  fetch: (path, { method, headers, body }) => rawApiRequest(path, { method, headers, body }),
  warn: logWarning,
};

export const galleryApi = createGalleryStorageClient(transport);
export const playlistApi = createPlaylistStorageClient(transport);
export const musicStorageApi = createMusicStorageClient(transport);
export const videoStorageApi = createVideoStorageClient(transport);
export const mediaShareApi = createMediaShareClient(transport);
