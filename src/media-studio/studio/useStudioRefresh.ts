import { useIsFetching, useQueryClient, type Query } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { invalidate } from '@/media-studio/common/mediaQueries';
import type { RefreshProps } from '@/ui/buttons/RefreshButton';

const wasReadBefore = ({ state }: Query) => state.status !== 'pending';

export function useStudioRefresh(type: MediaRunType): RefreshProps {
  const cache = useQueryClient();
  const libraryKey = queryKeys.mediaLibrary(type);
  const runReads = useIsFetching({ queryKey: queryKeys.mediaRuns, predicate: wasReadBefore });
  const libraryReads = useIsFetching({ queryKey: libraryKey, predicate: wasReadBefore });
  return {
    refreshing: runReads + libraryReads > 0,
    onRefresh: () => void invalidate(cache, queryKeys.mediaRuns, libraryKey, queryKeys.mediaProviders(type)),
  };
}
