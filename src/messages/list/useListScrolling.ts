import type { LegendListMetrics, LegendListRef } from '@legendapp/list/react-native';
import { useCallback, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState, type Ref } from 'react';
import { Platform, type LayoutChangeEvent, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { createStore } from 'zustand';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import {
  beginsInPlace,
  getAnswerRoom,
  shouldRevealNewRows,
  shouldShowScrollToBottom,
} from '@/core/message-list/scrollRules';
import type { ChatMessageListHandle } from '@/messages/types';
import { onNextFrame, wait } from '@/platform/wait';
import { useSteadyCallback } from '@/ui/useSteadyCallback';
import { findShortAnswer, glideToEnd, goTo, readPlace, type Place } from './listPlace';
import { usePrepareReveal } from './revealInRow';

const SCROLL_EVENT_INTERVAL_MS = 16;
/** A window that is being dragged has another width before this is over. */
const REFLOW_MS = 100;
/** A scroll event's width leaves out the scrollbar's room on both sides, which is wider on a page that is zoomed out. */
const SCROLLBAR_ROOM = 50;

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

const twoFrames = () => new Promise<void>((done) => onNextFrame(() => onNextFrame(done)));

/**
 * The list holds on to one place: its end, or what somebody reads further up. Each scroll sets the place, and so do a
 * question and the beginning of an answer. When the list gets another size, it returns there.
 */
export function useListScrolling({ handle, rows, isStreaming, onShowScrollToBottomChange }: Options) {
  const list = useRef<LegendListRef>(null);
  const place = useRef<Place>({ at: 'end' });
  const wayThere = useRef<object>(undefined);
  const glide = useRef<object>(undefined);
  const revealsRef = useRef(0);
  const size = useRef({ width: 0, height: 0 });
  const [isPlaced, setIsPlaced] = useState(false);
  // The newest answer's row is at least half as high as the list, so that the list's end shows where it begins.
  const [answerRoom] = useState(() => createStore(() => 0));

  const isEndOutOfView = useCallback(() => place.current.at === 'row' && place.current.isFarFromEnd, []);

  const look = useSteadyCallback(() => {
    if (!list.current) return;
    // A list that has just opened is still on its way to the end.
    if (isPlaced && !wayThere.current) place.current = readPlace(list.current, answerRoom.getState());
    // The button would flash up, and its strip push the list, while a new picture comes into view by itself.
    onShowScrollToBottomChange?.(isEndOutOfView() && revealsRef.current === 0);
  });

  /** Aims until the place stands still: rows are measured on the way, and a phone scrolls no further than it has drawn. */
  const holdOnTo = useSteadyCallback(async (next: Place) => {
    const way = (wayThere.current = {});
    place.current = next;
    // In a browser, a new answer gets its room only after this call, and rows their heights at another width later still.
    if (Platform.OS === 'web') await (next.at === 'row' ? wait(REFLOW_MS) : undefined);
    for (let aimedAt: number | undefined; list.current && wayThere.current === way;) {
      const { offset, arrival } = goTo(list.current, next);
      await (offset === aimedAt ? arrival : twoFrames());
      // An answer that grows would take the end along, and what somebody reads in it.
      if (offset === aimedAt || (isStreaming && next.at !== 'answer' && aimedAt !== undefined)) break;
      aimedAt = offset;
    }
    if (wayThere.current !== way) return;
    wayThere.current = undefined;
    look();
  });

  const glideToLatest = useCallback(async () => {
    if (!list.current) return;
    if (Platform.OS === 'web') return glideToEnd(list.current);
    const thisGlide = (glide.current = {});
    await goTo(list.current, { at: 'end' }, true).arrival;
    // Rows that were first measured on the way have moved the end. Whoever has touched the list meanwhile stays there.
    if (glide.current === thisGlide && !wayThere.current) await holdOnTo({ at: 'end' });
  }, [holdOnTo]);

  const jumpToNewest = useSteadyCallback((addedAnswer?: MessageRow) => {
    const answer = rows.find((row) => row.isStreaming) ?? addedAnswer;
    if (answer) answerRoom.setState(getAnswerRoom(size.current.height));
    void holdOnTo(answer ? { at: 'answer', key: answer.key, down: 0.5 } : { at: 'end' });
  });

  const onLayout = useSteadyCallback(({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    // A hidden screen has no size.
    if (layout.height === 0) return;
    const before = size.current;
    size.current = layout;
    const isLower = layout.height < before.height;
    const { at } = place.current;
    // The keyboard may still be closing when an answer begins.
    const hasMoreRoom = isStreaming && getAnswerRoom(layout.height) > answerRoom.getState();
    if (hasMoreRoom) answerRoom.setState(getAnswerRoom(layout.height));
    if (hasMoreRoom && at === 'answer') jumpToNewest();
    else if (isPlaced && (layout.width !== before.width || (isLower && at !== 'row'))) void holdOnTo(place.current);
    else look();
  });

  /** A finger that drags the list ends its way. An answer that grows could otherwise take the list along for seconds. */
  const onScrollBeginDrag = useCallback(() => {
    wayThere.current = undefined;
    glide.current = undefined;
    look();
  }, [look]);

  /**
   * A mere touch may stop an iPhone's glide, and the list stays there. It ends no way: a tap that hides the keyboard could
   * otherwise leave a new answer out of view.
   */
  const onTouchStart = useCallback(() => {
    glide.current = undefined;
  }, []);

  const onScroll = useCallback(
    ({ nativeEvent: { layoutMeasurement: seen } }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const { width, height } = size.current;
      // What scrolls by itself at a new size may come before that layout. The place is still the one before it.
      if (Math.abs(seen.height - height) < 1 && Math.abs(seen.width - width) <= SCROLLBAR_ROOM) look();
    },
    [look],
  );

  // In a browser the list doesn't call `onContentSizeChange`. By the next frame it has moved with rows that grew above.
  useEffect(() => list.current?.getState().listen('totalSize', () => onNextFrame(look)), [look]);

  /** What stands below the messages says what goes on, and has its height only now. */
  const onMetricsChange = useSteadyCallback(({ footerSize }: LegendListMetrics) => {
    if (footerSize > 0 && isPlaced && !isStreaming && !isEndOutOfView()) jumpToNewest();
    else look();
  });

  // For a while after opening, the list holds on to its end, and would follow a growing answer.
  useLayoutEffect(() => {
    if (isPlaced && isStreaming) list.current?.cancelScroll();
  }, [isPlaced, isStreaming]);

  const drawnRows = useRef(rows);
  useLayoutEffect(() => {
    const previous = drawnRows.current;
    drawnRows.current = rows;
    const added = rows.slice(previous.length);
    if (shouldRevealNewRows(added, isEndOutOfView()) || beginsInPlace(rows, previous))
      jumpToNewest(added.findLast(({ message }) => message.role === 'assistant'));
  }, [rows, jumpToNewest, isEndOutOfView]);
  // By the next frame the list knows the height of rows that have just come.
  useEffect(() => onNextFrame(look), [look, isPlaced, rows.length, isStreaming]);

  const hasRows = rows.length > 0;
  useEffect(() => {
    if (!hasRows) return undefined;
    const frame = requestAnimationFrame(() => flashIndicators(list.current));
    return () => cancelAnimationFrame(frame);
  }, [hasRows]);

  useImperativeHandle(
    handle,
    () => ({
      scrollToEnd: () => void glideToLatest(),
      followToEnd() {
        if (!list.current || findShortAnswer(list.current, answerRoom.getState())) return;
        // An answer that came in one piece may be long, which no scroll event has told yet.
        const { scroll, scrollLength, contentLength } = list.current.getState();
        if (shouldShowScrollToBottom(scrollLength, contentLength, scroll)) return;
        // Not by `glideToLatest`, whose second step would go past the start of a picture that comes meanwhile.
        goTo(list.current, { at: 'end' }, true);
      },
      jumpToEnd: () => jumpToNewest(),
      flashScrollIndicators: () => flashIndicators(list.current),
    }),
    [glideToLatest, jumpToNewest, answerRoom],
  );

  const prepareReveal = usePrepareReveal(
    list,
    revealsRef,
    useCallback(() => isEndOutOfView() || wayThere.current !== undefined, [isEndOutOfView]),
    look,
  );

  const listProps = {
    ref: list,
    onScroll,
    onScrollBeginDrag,
    onTouchStart,
    onLayout,
    onReady: useCallback(() => setIsPlaced(true), []),
    onMetricsChange,
    scrollEventThrottle: SCROLL_EVENT_INTERVAL_MS,
  };
  return { listProps, answerRoom, isPlaced, isEndOutOfView, prepareReveal };
}
