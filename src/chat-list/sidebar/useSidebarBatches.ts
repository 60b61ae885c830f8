import { useEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import {
  buildSidebarVisibleCount,
  hasMoreSidebarConversations,
  shouldAutoLoadSidebarBatch,
} from '@/core/conversations/list/sidebarBatches';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

const INITIAL_VISIBLE_COUNT = 12;

/** The next batch is added when the end is less than this share of the list's height away. */
const END_THRESHOLD = 0.4;

/**
 * How many of `total` rows to show, and the handlers that add a batch near the end. The list's own `onEndReached`
 * isn't used: it fires again for every size that arrives late, and then adds batches that nobody has scrolled to.
 */
export function useSidebarBatches(total: number) {
  const [visibleCount, setVisibleCount] = useState(INITIAL_VISIBLE_COUNT);
  const metrics = useRef({ contentHeight: 0, listHeight: 0, offset: 0 });
  const hasMore = hasMoreSidebarConversations(total, visibleCount);

  function report(change: Partial<typeof metrics.current>): void {
    const { contentHeight, listHeight, offset } = Object.assign(metrics.current, change);
    // A height that is too small for the rows was measured before they were rendered.
    if (listHeight === 0 || contentHeight < visibleCount * MIN_TOUCH_TARGET_SIZE) return;
    const reach = offset + listHeight * (1 + END_THRESHOLD);
    if (shouldAutoLoadSidebarBatch(contentHeight, reach, hasMore))
      setVisibleCount(buildSidebarVisibleCount(visibleCount));
  }

  // A chat that arrives beyond the shown rows changes no size.
  useEffect(() => report({}));

  return {
    visibleCount,
    listHandlers: {
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => report({ listHeight: nativeEvent.layout.height }),
      onContentSizeChange: (_width: number, contentHeight: number) => report({ contentHeight }),
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
        report({ offset: nativeEvent.contentOffset.y }),
    },
  };
}
