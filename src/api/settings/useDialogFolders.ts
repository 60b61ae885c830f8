import { useQueryClient } from '@tanstack/react-query';
import { useCallback, useMemo } from 'react';
import { queryKeys } from '@/api/queryKeys';
import { useSettings } from '@/api/sharedQueries';
import { normalizeDialogFolders } from '@/core/conversations/list/folders';

/** The account's chat folders. `error` distinguishes a list that could not be read from an empty one. */
export function useDialogFolders() {
  const { data, isLoading, error, refetch } = useSettings();
  const stored = data?.dialogFolders;
  const folders = useMemo(() => normalizeDialogFolders(stored).filter(({ type }) => type === 'chat'), [stored]);
  return { folders, isLoading, error, refetch };
}

export function useInvalidateDialogFolders(): () => Promise<void> {
  const cache = useQueryClient();
  return useCallback(() => cache.invalidateQueries({ queryKey: queryKeys.settings }), [cache]);
}
