import type { LegendListMetrics, LegendListRef } from '@legendapp/list/react-native';
import { useCallback, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState, type Ref } from 'react';
import { Platform } from 'react-native';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import {
  beginsInPlace,
  getAnswerRoom,
  shouldRevealNewRows,
  shouldShowScrollToBottom,
} from '@/core/message-list/scrollRules';
import type { ChatMessageListHandle } from '@/messages/types';
import { onNextFrame } from '@/platform/wait';
import { usePrepareReveal } from './revealInRow';
import { useScrollMetrics } from './useScrollMetrics';
import { useSteadyCallback } from '@/ui/useSteadyCallback';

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

/** On a phone the list's own way to its end goes on while rows are added, removed or growing there. */
function glideToEnd(list: LegendListRef | null): void {
  if (Platform.OS === 'web') return void list?.scrollToEnd({ animated: true });
  const { contentLength = 0, scrollLength = 0 } = list?.getState() ?? {};
  void list?.scrollToOffset({ offset: contentLength - scrollLength, animated: true });
}

/** Where the list scrolls to, and when. Returns the props that the list needs for it. */
export function useListScrolling({ handle, rows, isStreaming, onShowScrollToBottomChange }: Options) {
  const list = useRef<LegendListRef>(null);
  const isFarFromEnd = useRef(false);
  const jumpsUnderWay = useRef(0);
  const [isPlaced, setIsPlaced] = useState(false);
  const metrics = useScrollMetrics(list, isStreaming, (isFar) => {
    // A long question puts the end far away for the frames that a jump takes. Nobody has scrolled up then.
    isFarFromEnd.current = isFar && jumpsUnderWay.current === 0;
    onShowScrollToBottomChange?.(isFarFromEnd.current);
  });
  const { update, onScroll, onLayout, onPlaced, getHeight, answerRoom, hasSpaceUnderAnswer } = metrics;

  // For a while after opening, the list holds on to its end, and would follow a growing answer.
  useLayoutEffect(() => {
    if (isPlaced && isStreaming) list.current?.cancelScroll();
  }, [isPlaced, isStreaming]);

  // On its way to its end, the list takes an added row for the last one in another height, and shifts by screens for a
  // moment.
  useLayoutEffect(
    () => () => {
      if (jumpsUnderWay.current > 0) list.current?.cancelScroll();
    },
    [rows.length],
  );

  /** Returns the answer that it aims at, if there is one, and how far down the list its target is. */
  const aimAtNewest = useSteadyCallback((addedAnswer?: MessageRow) => {
    // Aimed at the answer's start: the list pursues its target until that stands still, which the end doesn't.
    const viewOffset = getHeight() - getAnswerRoom(getHeight());
    const answer = rows.find((row) => row.isStreaming) ?? addedAnswer;
    const jump = answer
      ? list.current?.scrollToIndex({ index: answer.index, viewPosition: 0, viewOffset, animated: false })
      : list.current?.scrollToEnd({ animated: false });
    isFarFromEnd.current = false;
    jumpsUnderWay.current += 1;
    void Promise.resolve(jump).finally(() => (jumpsUnderWay.current -= 1));
    const state = list.current?.getState();
    return { answer, place: answer ? state?.positionAtIndex(answer.index) : state?.contentLength };
  });

  const latestJump = useRef(0);
  const jumpToNewest = useCallback(
    (addedAnswer?: MessageRow) => {
      const jump = ++latestJump.current;
      // On a phone the list aims only once, and no further than the phone has drawn. By the second frame that includes
      // what was rendered just now.
      function pursue(target?: MessageRow, aimedAt?: number) {
        // Two jumps with different targets, as after a switch of versions, would take the list to and fro.
        if (jump !== latestJump.current) return;
        const { answer, place } = aimAtNewest(target);
        if (place !== aimedAt) onNextFrame(() => onNextFrame(() => pursue(answer, place)));
      }
      pursue(addedAnswer);
    },
    [aimAtNewest],
  );

  // The answer was aimed at in a lower list.
  useEffect(
    () =>
      answerRoom.subscribe((_room, roomBefore) => {
        if (hasSpaceUnderAnswer(roomBefore) && !isFarFromEnd.current) jumpToNewest();
      }),
    [answerRoom, hasSpaceUnderAnswer, jumpToNewest],
  );

  /** What stands below the messages says what goes on, and has its height only now. */
  const onMetricsChange = useSteadyCallback(({ footerSize }: LegendListMetrics) => {
    if (footerSize > 0 && isPlaced && !isStreaming && !isFarFromEnd.current) jumpToNewest();
  });

  const drawnRows = useRef(rows);
  useEffect(() => {
    const previous = drawnRows.current;
    drawnRows.current = rows;
    const added = rows.slice(previous.length);
    if (shouldRevealNewRows(added, isFarFromEnd.current) || beginsInPlace(rows, previous))
      jumpToNewest(added.findLast(({ message }) => message.role === 'assistant'));
  }, [rows, jumpToNewest]);
  useEffect(() => update(), [update, rows.length, isStreaming]);

  const hasRows = rows.length > 0;
  useEffect(() => {
    if (!hasRows) return undefined;
    const frame = requestAnimationFrame(() => flashIndicators(list.current));
    return () => cancelAnimationFrame(frame);
  }, [hasRows]);

  useImperativeHandle(
    handle,
    () => ({
      scrollToEnd() {
        if (isStreaming) glideToEnd(list.current);
        else void list.current?.scrollToEnd({ animated: true });
      },
      followToEnd() {
        if (hasSpaceUnderAnswer()) return;
        // An answer that came in one piece may be long, which no scroll event has told yet.
        const { scroll, scrollLength, contentLength } = list.current?.getState() ?? {};
        if (!shouldShowScrollToBottom(scrollLength ?? 0, contentLength ?? 0, scroll ?? 0)) glideToEnd(list.current);
      },
      jumpToEnd: () => jumpToNewest(),
      flashScrollIndicators: () => flashIndicators(list.current),
    }),
    [jumpToNewest, isStreaming, hasSpaceUnderAnswer],
  );

  const onReady = useCallback(() => {
    setIsPlaced(true);
    onPlaced();
  }, [onPlaced]);

  const isEndOutOfView = useCallback(() => isFarFromEnd.current, []);
  const prepareReveal = usePrepareReveal(
    list,
    useCallback(() => isFarFromEnd.current || jumpsUnderWay.current > 0, []),
  );

  const listProps = {
    ref: list,
    onScroll,
    onLayout,
    onReady,
    onMetricsChange,
    scrollEventThrottle: SCROLL_EVENT_INTERVAL_MS,
  };
  return { listProps, answerRoom, isPlaced, isEndOutOfView, prepareReveal };
}
