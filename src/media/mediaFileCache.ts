import { downloadFile } from '@/api/client/downloadFile';
import {
  extensionForMime,
  isLocalAddress,
  mediaCacheFileName,
  possibleCacheFileNames,
  type MediaFileKind,
} from '@/core/media/files/mediaFileNames';
import { cacheFiles } from '@/platform/files/cacheFiles';
import { imageCache } from '@/platform/image/imageCache';
import { logWarning } from '@/platform/log';

/** A file is known by its kind and id alone, so the chat and the studio find each other's downloads. */
export const MEDIA_CACHE_FOLDER = 'media-studio';

export interface CachedMediaFile {
  uri: string;
  /** Null when nothing was downloaded. */
  mimeType: string | null;
}

export async function downloadMediaToCache(kind: MediaFileKind, id: string, uri: string): Promise<CachedMediaFile> {
  if (isLocalAddress(uri)) return { uri, mimeType: null };
  const { bytes, mimeType } = await downloadFile(uri);
  const name = mediaCacheFileName(kind, id, extensionForMime(kind, mimeType));
  return { uri: cacheFiles.write(MEDIA_CACHE_FOLDER, name, bytes, mimeType ?? undefined), mimeType };
}

export function findCachedMediaFile(kind: MediaFileKind, id: string): string | null {
  for (const name of possibleCacheFileNames(kind, id)) {
    const uri = cacheFiles.find(MEDIA_CACHE_FOLDER, name);
    if (uri) return uri;
  }
  return null;
}

/** The cached file, downloaded from `uri` first when there is none. */
export async function obtainMediaFile(kind: MediaFileKind, id: string, uri: string): Promise<CachedMediaFile> {
  const cached = findCachedMediaFile(kind, id);
  return cached ? { uri: cached, mimeType: null } : downloadMediaToCache(kind, id, uri);
}

export function removeCachedMediaFile(kind: MediaFileKind, id: string): void {
  for (const name of possibleCacheFileNames(kind, id)) cacheFiles.remove(MEDIA_CACHE_FOLDER, name);
}

/** Removes the downloaded files and the image views' own copies. Never throws. */
export function clearMediaFileCache(): void {
  cacheFiles.removeFolder(MEDIA_CACHE_FOLDER);
  imageCache.clear().catch((error: unknown) => logWarning('media', 'Clearing the image cache failed', error));
}
