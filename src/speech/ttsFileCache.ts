import { onSessionEnd } from '@/api/session/sessionCleanup';
import { cacheKeyToSafeFileName } from '@/core/speech/speechKeys';
import { cacheFiles, type FileBytes } from '@/platform/files/cacheFiles';

export const TTS_AUDIO_CACHE_MAX_ENTRIES = 5;
export const TTS_MIME_TYPE = 'audio/mpeg';
const FOLDER = 'tts';

/** From cache key to file address, the least recently used first. */
const index = new Map<string, string>();

export const getTtsFileCacheMap = (): ReadonlyMap<string, string> => index;

/** The address of the key's file, if it exists; an earlier run of the app may have written it. */
export function getTtsFileForCacheKey(cacheKey: string): string | undefined {
  return cacheFiles.find(FOLDER, cacheKeyToSafeFileName(cacheKey));
}

export function deleteTtsFileForCacheKey(cacheKey: string): void {
  index.delete(cacheKey);
  cacheFiles.remove(FOLDER, cacheKeyToSafeFileName(cacheKey));
}

export function rememberTtsFile(cacheKey: string, uri: string): void {
  index.delete(cacheKey);
  index.set(cacheKey, uri);
  for (const oldest of index.keys()) {
    if (index.size > TTS_AUDIO_CACHE_MAX_ENTRIES) deleteTtsFileForCacheKey(oldest);
  }
}

export function touchTtsCacheEntry(cacheKey: string): string | undefined {
  const uri = index.get(cacheKey);
  if (uri) rememberTtsFile(cacheKey, uri);
  return uri;
}

export function rehydrateTtsFileIfPresent(cacheKey: string): string | undefined {
  const indexed = touchTtsCacheEntry(cacheKey);
  if (indexed) return indexed;
  const found = getTtsFileForCacheKey(cacheKey);
  if (found) rememberTtsFile(cacheKey, found);
  return found;
}

export async function writeTtsFile(cacheKey: string, bytes: FileBytes): Promise<string> {
  const uri = cacheFiles.write(FOLDER, cacheKeyToSafeFileName(cacheKey), bytes, TTS_MIME_TYPE);
  rememberTtsFile(cacheKey, uri);
  return uri;
}

export function clearTtsFileCache(): void {
  index.clear();
  cacheFiles.removeFolder(FOLDER);
}

onSessionEnd(clearTtsFileCache);
