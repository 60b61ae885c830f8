import { queryOptions, type QueryClient, type QueryKey } from '@tanstack/react-query';
import { fetchCollectionRows } from '@/api/media/collections';
import { fetchMediaLibrary } from '@/api/media/library';
import { queryKeys } from '@/api/queryKeys';
import type { MediaRunType } from '@/core/media/mediaTypes';

export const libraryPreviewQuery = (type: MediaRunType) =>
  queryOptions({ queryKey: queryKeys.mediaLibrary(type), queryFn: () => fetchMediaLibrary(type) });

export const fullLibraryQuery = (type: MediaRunType) =>
  queryOptions({ queryKey: queryKeys.mediaLibraryFull(type), queryFn: () => fetchMediaLibrary(type, { limit: 60 }) });

export const collectionListQuery = (type: MediaRunType) =>
  queryOptions({ queryKey: queryKeys.mediaCollectionList(type), queryFn: () => fetchCollectionRows(type) });

export const libraryKeys = (type: MediaRunType) => [queryKeys.mediaLibrary(type), queryKeys.mediaLibraryFull(type)];

/**
 * Takes a deleted item out of cached lists at once. If it stayed until they are read again, it would still take taps,
 * and another item would then move under the finger.
 */
export function removeListed(cache: QueryClient, id: string, ...lists: QueryKey[]): void {
  for (const list of lists) {
    cache.setQueryData<{ id: string }[]>(list, (items) => items?.filter((item) => item.id !== id));
  }
}

/** Resolves when the entries that are on screen have been read again, or have failed to. */
export async function invalidate(cache: QueryClient, ...keys: QueryKey[]): Promise<void> {
  await Promise.all(keys.map((queryKey) => cache.invalidateQueries({ queryKey })));
}
