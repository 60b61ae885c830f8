import type { LegendListRef } from '@legendapp/list/react-native';
import { useCallback, useEffect, useRef, type RefObject } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { shouldShowScrollToBottom, type ScrollMetrics } from '@/core/message-list/scrollRules';
import { useSteadyCallback } from '@/ui/useSteadyCallback';
import { useKeptReadingPlace } from './useKeptReadingPlace';

/** Follows the list's geometry outside the render state, and reports whether its end is far away. */
export function useScrollMetrics(
  list: RefObject<LegendListRef | null>,
  isStreaming: boolean,
  onChange?: (isFarFromEnd: boolean) => void,
) {
  const metrics = useRef<ScrollMetrics>({ layoutHeight: 0, contentHeight: 0, offsetY: 0 });
  const report = useSteadyCallback(onChange);
  // A list that has just opened is still on its way to the end.
  const isPlaced = useRef(false);

  const { notePlace, noteWidth, keepEndInView } = useKeptReadingPlace(list);

  const update = useCallback(
    (change: Partial<ScrollMetrics> = {}) => {
      const { layoutHeight, contentHeight, offsetY } = Object.assign(metrics.current, change);
      const isFarFromEnd = isPlaced.current && shouldShowScrollToBottom(layoutHeight, contentHeight, offsetY);
      report?.(isFarFromEnd);
    },
    [report],
  );

  // Content and offset are read together: when rows above are measured, the list moves both by the same amount.
  const measure = useCallback(() => {
    const state = list.current?.getState();
    if (state) update({ contentHeight: state.contentLength, offsetY: state.scroll });
    notePlace();
  }, [list, update, notePlace]);

  // In a browser the list doesn't call `onContentSizeChange`.
  useEffect(() => {
    let frame = 0;
    const measureSoon = () => {
      frame ||= requestAnimationFrame(() => {
        frame = 0;
        measure();
      });
    };
    const state = list.current?.getState();
    const stops = [state?.listen('totalSize', measureSoon), state?.listen('footerSize', measureSoon)];
    return () => {
      cancelAnimationFrame(frame);
      for (const stop of stops) stop?.();
    };
  }, [list, measure]);

  const onScroll = useCallback(
    ({ nativeEvent: { layoutMeasurement, contentSize, contentOffset } }: NativeSyntheticEvent<NativeScrollEvent>) => {
      notePlace({ offset: contentOffset.y, ...layoutMeasurement });
      update({ layoutHeight: layoutMeasurement.height, contentHeight: contentSize.height, offsetY: contentOffset.y });
    },
    [update, notePlace],
  );
  const onLayout = useCallback(
    ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      if (!isStreaming && layout.height > 0 && layout.height < metrics.current.layoutHeight)
        keepEndInView(layout.height);
      noteWidth(layout.width);
      update({ layoutHeight: layout.height });
    },
    [update, noteWidth, keepEndInView, isStreaming],
  );
  const onPlaced = useCallback(() => {
    isPlaced.current = true;
    measure();
  }, [measure]);

  const getHeight = useCallback(() => metrics.current.layoutHeight, []);

  return { update, onScroll, onLayout, onPlaced, getHeight };
}
