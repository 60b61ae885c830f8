import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { deleteMediaItem, renameMediaItem } from '@/api/media/library';
import { musicStorageApi, videoStorageApi } from '@/api/media/storageClients';
import { queryKeys } from '@/api/queryKeys';
import { titleInCollections, type CollectionContent } from '@/core/media/library/collections';
import { describeItem } from '@/core/media/library/itemTexts';
import type { MediaLibraryItem } from '@/core/media/library/libraryItems';
import type { MediaRunType } from '@/core/media/mediaTypes';
import {
  fullLibraryQuery,
  invalidate,
  libraryKeys,
  libraryPreviewQuery,
  removeListed,
} from '@/media-studio/common/mediaQueries';

/**
 * The item as the library lists know it; the later read counts first. The lists are all that describes an image, so
 * for one that they don't hold, as after a reload, the library is read.
 */
function useListedItem(type: MediaRunType, id: string) {
  const holdsItem = (items?: MediaLibraryItem[]) => items?.some((item) => item.id === id);
  const preview = useQuery({ ...libraryPreviewQuery(type), enabled: false });
  const full = useQuery({
    ...fullLibraryQuery(type),
    enabled: ({ state }) => type === 'image' && !holdsItem(preview.data) && !holdsItem(state.data),
  });
  const lists = preview.dataUpdatedAt > full.dataUpdatedAt ? [preview, full] : [full, preview];
  const found = lists.flatMap(({ data }) => data ?? []).find((item) => item.id === id);
  // A deleted item stays described until its screen has closed.
  const [lastFound, setLastFound] = useState(found);
  if (found && found !== lastFound) setLastFound(found);
  const listed = found ?? lastFound;
  return { listed, isListLoading: !listed && full.isLoading };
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
  const { listed, isListLoading } = useListedItem(type, id);
  // An image that is too old for the library lists gets its title from the gallery that it was opened from.
  const [collectedTitle] = useState(() =>
    titleInCollections(
      cache
        .getQueriesData<CollectionContent>({ queryKey: queryKeys.everyMediaCollection })
        .map(([, content]) => content),
      id,
    ),
  );
  const description = describeItem(type, id, record.data, listed, collectedTitle);
  const [submittedTitle, setSubmittedTitle] = useState<string>();
  const entriesWithItem = [recordKey, ...libraryKeys(type), queryKeys.everyMediaCollection];

  return {
    ...description,
    title: submittedTitle ?? description.title,
    isLoading: record.isLoading || isListLoading,
    record,
    rename: async (title: string) => {
      await renameMediaItem(type, id, title);
      setSubmittedTitle(title);
      void invalidate(cache, ...entriesWithItem);
    },
    remove: async () => {
      await deleteMediaItem(type, id);
      removeListed(cache, id, ...libraryKeys(type));
      void invalidate(cache, ...entriesWithItem, queryKeys.mediaCollectionList(type));
    },
  };
}
