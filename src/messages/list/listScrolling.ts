import type { LegendListProps, LegendListRef } from '@legendapp/list/react-native';
import { Platform, type LayoutRectangle } from 'react-native';
import { createStore } from 'zustand';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { beginsInPlace, getAnswerRoom, shouldRevealNewRows } from '@/core/message-list/scrollRules';
import type { ChatMessageListHandle } from '@/messages/types';
import { onNextFrame, wait } from '@/platform/wait';
import { findShortAnswer, glideToEnd, goTo, goToPart, isFarFromEnd, readPlace, type Place } from './listPlace';

const SCROLL_EVENT_INTERVAL_MS = 16;
/** How long the list waits at a new width before it scrolls. A window that is being dragged changes it again sooner. */
const REFLOW_MS = 100;
/** A scroll event's width leaves out the scrollbar's room on both sides, which is wider on a page that is zoomed out. */
const SCROLLBAR_ROOM = 50;

/** What is on the screen. */
export type Shown = {
  rows: readonly MessageRow[];
  isStreaming: boolean;
  /** A list that has just opened is still on its way to the end. */
  isPlaced: boolean;
  onShowScrollToBottomChange?: (show: boolean) => void;
};

/** The list's own way to the place that it holds on to, to a new part of a row, or to the latest message. */
type Move = { to: 'place' | 'part' | 'latest' };

const twoFrames = () => new Promise<void>((done) => onNextFrame(() => onNextFrame(done)));

/**
 * The list holds on to one place: its end, the beginning of an answer, or what somebody reads further up. Each scroll
 * sets the place, and so do a question and a new answer. When the list gets another size, it returns there. There is
 * one move at a time: a new one ends the one before, and so does a finger that drags.
 */
export function createListScrolling(shownFirst: Shown) {
  let shown = shownFirst;
  let list: LegendListRef | undefined;
  let size = { width: 0, height: 0 };
  let place: Place = { at: 'end' };
  let move: Move | undefined;
  // The newest answer's row is at least half as high as the list, so that the list's end shows where it begins.
  const answerRoom = createStore(() => 0);

  const isEndOutOfView = () => place.at === 'row' && place.isFarFromEnd;

  function look(): void {
    if (!list) return;
    // Positions on the way to a place or part don't count: the button would flash up, and its strip push the list.
    if (shown.isPlaced && (!move || move.to === 'latest')) place = readPlace(list, answerRoom.getState());
    shown.onShowScrollToBottomChange?.(isEndOutOfView());
  }

  function finish(finished: Move | undefined): void {
    if (move !== finished) return;
    move = undefined;
    look();
  }

  /** Aims until the place stands still: rows are measured on the way, and a phone scrolls no further than it has drawn. */
  async function holdOnTo(next: Place): Promise<void> {
    const way = (move = { to: 'place' });
    place = next;
    // In a browser, a new answer gets its room only after this call, and rows their heights at another width later still.
    if (Platform.OS === 'web') await (next.at === 'row' ? wait(REFLOW_MS) : undefined);
    let aimedAt: number | undefined;
    while (list && move === way) {
      const { offset, arrival } = goTo(list, next);
      await (offset === aimedAt ? arrival : twoFrames());
      // While an answer grows, its end moves on. Following it would take away what somebody reads.
      if (offset === aimedAt || (shown.isStreaming && next.at !== 'answer' && aimedAt !== undefined)) break;
      aimedAt = offset;
    }
    finish(way);
  }

  function jumpToNewest(addedAnswer?: MessageRow): void {
    const answer = shown.rows.find((row) => row.isStreaming) ?? addedAnswer;
    if (answer) answerRoom.setState(getAnswerRoom(size.height));
    void holdOnTo(answer ? { at: 'answer', key: answer.key, down: 0.5 } : { at: 'end' });
  }

  async function glideToLatest(): Promise<void> {
    if (!list) return;
    const glide = (move = { to: 'latest' });
    if (Platform.OS === 'web') {
      await glideToEnd(list);
      return finish(glide);
    }
    await goTo(list, { at: 'end' }, true).arrival;
    // Rows that were first measured on the way have moved the end. Whoever has touched the list meanwhile stays there.
    if (move === glide) await holdOnTo({ at: 'end' });
  }

  /** Whoever reads further up stays there, and a list on its way to an answer goes on. */
  function prepareReveal(rowKey: string) {
    if (isEndOutOfView() || move?.to === 'place') return () => {};
    const reveal = (move = { to: 'part' });
    return (part?: LayoutRectangle) => {
      if (!part) return finish(reveal);
      // Only by the next frame does a phone's list reach as far as its new content.
      onNextFrame(() => void (list && goToPart(list, rowKey, part).finally(() => finish(reveal))));
    };
  }

  /** Called with what is on the screen by now. */
  function update(next: Shown): void {
    const before = shown;
    shown = next;
    // For a while after opening, the list holds on to its end, and would follow a growing answer.
    if (next.isPlaced && next.isStreaming && !(before.isPlaced && before.isStreaming)) list?.cancelScroll();
    const added = next.rows.slice(before.rows.length);
    if (shouldRevealNewRows(added, isEndOutOfView()) || beginsInPlace(next.rows, before.rows))
      jumpToNewest(added.findLast(({ message }) => message.role === 'assistant'));
    // By then the list knows the height of rows that have just come.
    void twoFrames().then(look);
  }

  const handle: ChatMessageListHandle = {
    scrollToEnd: () => void glideToLatest(),
    followToEnd() {
      // An answer that came in one piece may be long, which no scroll event has told yet.
      if (!list || isFarFromEnd(list) || findShortAnswer(list, answerRoom.getState())) return;
      // Not by `glideToLatest`, whose second step would go past the start of a picture that comes meanwhile.
      goTo(list, { at: 'end' }, true);
    },
    jumpToEnd: () => jumpToNewest(),
    // A browser's scroller has no such method, and the list's own would throw there.
    flashScrollIndicators: () => list?.getNativeScrollRef()?.flashScrollIndicators?.(),
  };

  const listProps = {
    ref(mounted: LegendListRef) {
      list = mounted;
      onNextFrame(handle.flashScrollIndicators);
      // In a browser the list doesn't call `onContentSizeChange`. By the next frame it has moved with rows that grew above.
      const stopListening = list.getState().listen('totalSize', () => onNextFrame(look));
      return () => {
        stopListening();
        list = undefined;
      };
    },

    onLayout({ nativeEvent: { layout } }) {
      // A hidden screen has no size.
      if (layout.height === 0) return;
      const before = size;
      size = layout;
      const isLower = size.height < before.height;
      // The keyboard may still be closing when an answer begins.
      const hasMoreRoom = shown.isStreaming && getAnswerRoom(size.height) > answerRoom.getState();
      if (hasMoreRoom) answerRoom.setState(getAnswerRoom(size.height));
      if (hasMoreRoom && place.at === 'answer') jumpToNewest();
      else if (shown.isPlaced && (size.width !== before.width || (isLower && place.at !== 'row'))) void holdOnTo(place);
      else look();
    },

    scrollEventThrottle: SCROLL_EVENT_INTERVAL_MS,
    onScroll({ nativeEvent: { layoutMeasurement: seen } }) {
      // At a new size, the list may scroll by itself before `onLayout` reports that size. The place to return to stays
      // the one from before.
      if (Math.abs(seen.height - size.height) < 1 && Math.abs(seen.width - size.width) <= SCROLLBAR_ROOM) look();
    },

    /** An answer that grows could otherwise take the list along for seconds. */
    onScrollBeginDrag: () => finish(move),

    /**
     * A mere touch may stop an iPhone's glide, and the list stays there. It ends no other move: a tap that hides the
     * keyboard could otherwise leave a new answer out of view.
     */
    onTouchStart() {
      if (move?.to === 'latest') move = undefined;
    },

    /** The footer says what the chat is doing, and has its height only now. */
    onMetricsChange({ footerSize }) {
      if (footerSize > 0 && shown.isPlaced && !shown.isStreaming && !isEndOutOfView()) jumpToNewest();
      else look();
    },
  } satisfies Partial<LegendListProps> & { ref: unknown };

  return { handle, listProps, answerRoom, isEndOutOfView, prepareReveal, update };
}
