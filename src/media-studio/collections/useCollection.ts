import { useQuery, useQueryClient } from '@tanstack/react-query';
import { ApiError } from '@/api/client/ApiError';
import { collectionRequests } from '@/api/media/collections';
import { queryKeys } from '@/api/queryKeys';
import { createSerialQueue } from '@/api/serialQueue';
import {
  changedItems,
  type CollectionChange,
  type CollectionContent,
  type CollectionKind,
} from '@/core/media/library/collections';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { invalidate, removeListed } from '@/media-studio/common/mediaQueries';
import { collectionsRoute } from '@/media-studio/common/mediaRoutes';
import { useRenameAndDelete } from '@/media-studio/dialogs/useRenameAndDelete';
import { goBackOr } from '@/state/goBackOr';
import { useStableCallback } from '@/ui/useStableCallback';

/** A move sends the whole order, so each change starts from what the one before has left. */
const changes = createSerialQueue();

/** One gallery or playlist and the changes to it. Nothing is shown ahead of the portal's answer. */
export function useCollection(kind: CollectionKind, id: string, type: MediaRunType) {
  const cache = useQueryClient();
  const requests = collectionRequests(kind, id);
  const contentKey = queryKeys.mediaCollection(kind, id);
  const listKey = queryKeys.mediaCollectionList(type);
  const content = useQuery({ queryKey: contentKey, queryFn: requests.read });

  const dialogs = useRenameAndDelete({
    rename: (name) => requests.rename(name).then(() => void invalidate(cache, contentKey, listKey)),
    remove: async () => {
      await requests.delete();
      removeListed(cache, id, listKey);
      void invalidate(cache, listKey);
    },
    leave: () => goBackOr(collectionsRoute(type)),
  });

  async function applyChange(itemId: string, change: CollectionChange): Promise<void> {
    const items = changedItems(cache.getQueryData<CollectionContent>(contentKey)?.items ?? [], itemId, change);
    if (!items) return;
    try {
      await (change === 'remove' ? requests.removeItem(itemId) : requests.reorder(items.map((item) => item.itemId)));
    } catch (failure) {
      // The portal refuses any order that doesn't name exactly its items, and another device may have changed them.
      if (failure instanceof ApiError) void invalidate(cache, contentKey);
      throw failure;
    }
    // A read under way may still bring the former order.
    await cache.cancelQueries({ queryKey: contentKey });
    cache.setQueryData<CollectionContent>(contentKey, (held) => held && { ...held, items });
    void invalidate(cache, contentKey, listKey);
  }

  return {
    content,
    dialogs,
    changeItem: useStableCallback((itemId: string, change: CollectionChange) =>
      changes.run(contentKey.join(), () => applyChange(itemId, change)),
    ),
  };
}
