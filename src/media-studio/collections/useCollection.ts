import { useQuery, useQueryClient } from '@tanstack/react-query';
import { collectionRequests } from '@/api/media/collections';
import { queryKeys } from '@/api/queryKeys';
import { movedItemIds, type CollectionKind } from '@/core/media/library/collections';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { invalidate } from '@/media-studio/common/mediaQueries';
import { collectionsRoute } from '@/media-studio/common/mediaRoutes';
import { useErrorText } from '@/media-studio/common/useErrorText';
import { useTask } from '@/media-studio/common/useTask';
import { useRenameAndDelete } from '@/media-studio/dialogs/useRenameAndDelete';
import { goBackOr } from '@/state/goBackOr';

/** One gallery or playlist and the changes to it. Nothing is shown ahead of the portal's answer. */
export function useCollection(kind: CollectionKind, id: string, type: MediaRunType) {
  const cache = useQueryClient();
  const requests = collectionRequests(kind, id);
  const contentKey = queryKeys.mediaCollection(kind, id);
  const listKey = queryKeys.mediaCollectionList(type);
  const content = useQuery({ queryKey: contentKey, queryFn: requests.read });
  const errorText = useErrorText();
  const arranging = useTask();

  const dialogs = useRenameAndDelete(
    {
      rename: (name) => requests.rename(name).then(() => void invalidate(cache, contentKey, listKey)),
      remove: () => requests.delete().then(() => void invalidate(cache, listKey)),
      leave: () => goBackOr(collectionsRoute(type)),
    },
    errorText,
  );

  // A move sends the whole order, so the buttons stay off until the new order is on screen.
  function arrange(change: () => Promise<void>): void {
    arranging.run(async () => {
      await change();
      errorText.clearError();
      void invalidate(cache, listKey);
      await invalidate(cache, contentKey);
    }, errorText.showFailure);
  }

  return {
    content,
    dialogs,
    error: errorText.error,
    isArranging: arranging.busy,
    removeItem: (itemId: string) => arrange(() => requests.removeItem(itemId)),
    moveItem: (index: number, step: -1 | 1) => {
      const order = movedItemIds(content.data?.items ?? [], index, step);
      if (order) arrange(() => requests.reorder(order));
    },
  };
}
