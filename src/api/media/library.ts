import { deletedOrGone } from '@/api/client/ApiError';
import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { buildApiUrl } from '@/api/client/baseUrl';
import {
  normalizeMediaLibraryItems,
  unwrapMediaListPayload,
  type MediaLibraryItem,
} from '@/core/media/library/libraryItems';
import { mediaItemPath, mediaLibraryPath, withQuery } from '@/core/media/mediaPaths';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { requireSuccess } from '@/core/media/storage/transport';

export async function fetchMediaLibrary(
  type: MediaRunType,
  { page = 1, limit = 30 } = {},
): Promise<MediaLibraryItem[]> {
  const path = withQuery(mediaLibraryPath(type), {
    page,
    limit,
    include_thumbnails: type === 'music' ? undefined : true,
  });
  return normalizeMediaLibraryItems(unwrapMediaListPayload(await apiRequest(path), type), type);
}

export async function renameMediaItem(type: MediaRunType, id: string, title: string): Promise<void> {
  requireSuccess(await sendJson('PATCH', mediaItemPath(type, id), { title }));
}

export function deleteMediaItem(type: MediaRunType, id: string): Promise<void> {
  return deletedOrGone(apiRequest(mediaItemPath(type, id), { method: 'DELETE' }).then(requireSuccess));
}

/** @public */
export async function resolveMediaUrl(path: string | null | undefined): Promise<string | undefined> {
  return path ? buildApiUrl(path) : undefined;
}
