import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import {
  buildSidebarVisibleCount,
  hasMoreSidebarConversations,
  shouldAutoLoadSidebarBatch,
} from '@/core/conversations/list/sidebarBatches';

export const SIDEBAR_INITIAL_VISIBLE_COUNT = 12;

/** How many of `total` rows to show, and the handlers through which the list asks for more. */
export function useSidebarBatches(total: number) {
  const [visibleCount, setVisibleCount] = useState(SIDEBAR_INITIAL_VISIBLE_COUNT);
  const [listHeight, setListHeight] = useState(0);
  const [contentHeight, setContentHeight] = useState(0);
  const hasMore = hasMoreSidebarConversations(total, visibleCount);

  // It builds on the count that is rendered, so two triggers in the same moment ask for the same batch.
  const showNextBatch = () => {
    if (!hasMore) return;
    setVisibleCount(buildSidebarVisibleCount(visibleCount));
    // Unknown until the new rows have been measured.
    setContentHeight(0);
  };
  if (shouldAutoLoadSidebarBatch(contentHeight, listHeight, hasMore)) showNextBatch();

  return {
    visibleCount,
    listHandlers: {
      onEndReached: showNextBatch,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => setListHeight(nativeEvent.layout.height),
      onContentSizeChange: (_width: number, height: number) => setContentHeight(height),
    },
  };
}
