import type { LegendListRef } from '@legendapp/list/react-native';
import { useCallback, useEffect, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { createStore } from 'zustand';
import { getAnswerRoom, shouldShowScrollToBottom, type ScrollMetrics } from '@/core/message-list/scrollRules';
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

  // The space that is reserved for the newest answer. It grows with the list, since the keyboard or a high composer may
  // still be going when the answer begins.
  const [answerRoom] = useState(() => createStore(() => 0));
  useLayoutEffect(() => {
    if (isStreaming) answerRoom.setState(getAnswerRoom(metrics.current.layoutHeight));
  }, [isStreaming, answerRoom]);
  const hasSpaceUnderAnswer = useCallback(
    (room = answerRoom.getState()) => {
      const { data = [], sizeAtIndex } = list.current?.getState() ?? {};
      return room > 0 && Math.abs((sizeAtIndex?.(data.length - 1) ?? 0) - room) < 1;
    },
    [list, answerRoom],
  );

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
      // Its height may be older than that of the last layout.
      update({ contentHeight: contentSize.height, offsetY: contentOffset.y });
    },
    [update, notePlace],
  );
  const onLayout = useCallback(
    ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      const { layoutHeight, offsetY } = metrics.current;
      const isLower = layout.height > 0 && layout.height < layoutHeight;
      const endOffset = isLower ? keepEndInView(layout.height, hasSpaceUnderAnswer()) : undefined;
      noteWidth(layout.width);
      update({ layoutHeight: layout.height, offsetY: endOffset ?? offsetY });
      if (isStreaming) answerRoom.setState((room) => Math.max(room, getAnswerRoom(layout.height)));
    },
    [update, noteWidth, keepEndInView, hasSpaceUnderAnswer, isStreaming, answerRoom],
  );
  const onPlaced = useCallback(() => {
    isPlaced.current = true;
    measure();
  }, [measure]);

  const getHeight = useCallback(() => metrics.current.layoutHeight, []);

  return { update, onScroll, onLayout, onPlaced, getHeight, answerRoom, hasSpaceUnderAnswer };
}
