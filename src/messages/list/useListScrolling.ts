import type { LegendListRef } from '@legendapp/list/react-native';
import { useCallback, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState, type Ref } from 'react';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { getAnswerRoom, shouldRevealNewRows } from '@/core/message-list/scrollRules';
import type { ChatMessageListHandle } from '@/messages/types';
import { useScrollMetrics } from './useScrollMetrics';

const SCROLL_EVENT_INTERVAL_MS = 16;

type Options = {
  handle?: Ref<ChatMessageListHandle>;
  rows: readonly MessageRow[];
  isStreaming: boolean;
  onShowScrollToBottomChange?: (show: boolean) => void;
};

function flashIndicators(list: LegendListRef | null): void {
  // A browser's scroller has no such method, and the list's own would throw there.
  list?.getNativeScrollRef()?.flashScrollIndicators?.();
}

/** Where the list scrolls to, and when. Gives the props that the list needs for it. */
export function useListScrolling({ handle, rows, isStreaming, onShowScrollToBottomChange }: Options) {
  const list = useRef<LegendListRef>(null);
  const isFarFromEnd = useRef(false);
  const [isPlaced, setIsPlaced] = useState(false);
  const { update, onScroll, onLayout, onPlaced, getHeight } = useScrollMetrics(list, (isFar) => {
    isFarFromEnd.current = isFar;
    onShowScrollToBottomChange?.(isFar);
  });
  useEffect(() => update(), [update, rows.length, isStreaming]);

  // For a while after opening, the list holds on to its end, and would follow a growing answer.
  useLayoutEffect(() => {
    if (isPlaced && isStreaming) list.current?.cancelScroll();
  }, [isPlaced, isStreaming]);

  const rowCount = useRef(rows.length);
  useEffect(() => {
    const added = rows.slice(rowCount.current);
    rowCount.current = rows.length;
    if (!shouldRevealNewRows(added, isFarFromEnd.current)) return;
    // The answer's row may follow before this scroll has been reported.
    isFarFromEnd.current = false;
    if (!rows.at(-1)?.isStreaming) return void list.current?.scrollToEnd({ animated: false });
    // Aimed at the answer's start: the list pursues its target until that stands still, which the end doesn't.
    const viewOffset = getHeight() - getAnswerRoom(getHeight());
    void list.current?.scrollToIndex({ index: rows.length - 1, viewPosition: 0, viewOffset, animated: false });
  }, [rows, getHeight]);

  const hasRows = rows.length > 0;
  useEffect(() => {
    if (!hasRows) return undefined;
    const frame = requestAnimationFrame(() => flashIndicators(list.current));
    return () => cancelAnimationFrame(frame);
  }, [hasRows]);

  useImperativeHandle(
    handle,
    () => ({
      scrollToEnd: (animated = true) => void list.current?.scrollToEnd({ animated }),
      flashScrollIndicators: () => flashIndicators(list.current),
    }),
    [],
  );

  const onReady = useCallback(() => {
    setIsPlaced(true);
    onPlaced();
  }, [onPlaced]);

  const listProps = { ref: list, onScroll, onLayout, onReady, scrollEventThrottle: SCROLL_EVENT_INTERVAL_MS };
  return { listProps, getHeight };
}
