import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { deleteMediaItem, renameMediaItem } from '@/api/media/library';
import { musicStorageApi, videoStorageApi } from '@/api/media/storageClients';
import { queryKeys } from '@/api/queryKeys';
import { describeItem } from '@/core/media/library/itemTexts';
import type { MediaLibraryItem } from '@/core/media/library/libraryItems';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { fullLibraryQuery, invalidate, libraryKeys, libraryPreviewQuery } from '@/media-studio/common/mediaQueries';

/** The item as the library lists that other screens have read know it. The later read counts first. */
function useListedItem(type: MediaRunType, id: string): MediaLibraryItem | undefined {
  const preview = useQuery({ ...libraryPreviewQuery(type), enabled: false });
  const full = useQuery({ ...fullLibraryQuery(type), enabled: false });
  const lists = preview.dataUpdatedAt > full.dataUpdatedAt ? [preview, full] : [full, preview];
  return lists.flatMap(({ data }) => data ?? []).find((item) => item.id === id);
}

/** What is known of a saved item, and the two changes to it. The portal has no record of a single image. */
export function useMediaItem(type: MediaRunType, id: string) {
  const cache = useQueryClient();
  const recordKey = queryKeys.mediaItem(type, id);
  const record = useQuery({
    queryKey: recordKey,
    queryFn: () => (type === 'music' ? musicStorageApi.fetchMusicTrack(id) : videoStorageApi.fetchVideo(id)),
    enabled: type !== 'image',
  });
  const description = describeItem(type, id, record.data, useListedItem(type, id));
  const [submittedTitle, setSubmittedTitle] = useState<string>();
  const entriesWithItem = [recordKey, ...libraryKeys(type), queryKeys.everyMediaCollection];

  return {
    ...description,
    title: submittedTitle ?? description.title,
    record,
    rename: async (title: string) => {
      await renameMediaItem(type, id, title);
      setSubmittedTitle(title);
      void invalidate(cache, ...entriesWithItem);
    },
    remove: async () => {
      await deleteMediaItem(type, id);
      void invalidate(cache, ...entriesWithItem, queryKeys.mediaCollectionList(type));
    },
  };
}
