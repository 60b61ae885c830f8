import { useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { filterItemsByQuery } from '@/core/mentions/browser/browserRows';
import { DEFAULT_NAMESPACE_CONFIGS } from '@/core/mentions/namespaces';
import { createMentionBrowser } from './createMentionBrowser';
import { mobileMentionHttp } from './mobileMentionHttp';

export type MentionBrowser = ReturnType<typeof useMentionBrowser>;

/** One browser, with its caches, for as long as the calling component is mounted. */
export function useMentionBrowser() {
  const [{ store, actions }] = useState(() => createMentionBrowser(mobileMentionHttp));
  const state = useStore(store);
  const { levels, searchResults, searchQuery } = state;
  const currentLevel = levels.at(-1);
  const visibleItems = useMemo(
    () => searchResults ?? filterItemsByQuery(currentLevel?.items ?? [], searchQuery),
    [searchResults, currentLevel, searchQuery],
  );
  return {
    ...actions,
    state: { ...state, error: state.searchError ?? state.loadError },
    namespaceConfigs: DEFAULT_NAMESPACE_CONFIGS,
    currentLevel,
    visibleItems,
  };
}
