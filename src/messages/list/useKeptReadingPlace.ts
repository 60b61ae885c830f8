import type { LegendListRef } from '@legendapp/list/react-native';
import { useCallback, useEffect, useRef, type RefObject } from 'react';

/** How long the rows take to be measured again at a new width. */
const REFLOW_MS = 400;
/** More than the padding under the last message. */
const END_TOLERANCE = 12;
/** A scroll event's width may leave out the scrollbar. */
const SCROLLBAR_WIDTH = 20;

/** The content's end, with the offset that led there. */
type End = { endOffset: number; contentLength: number };
/** Otherwise the row at the top edge, and how much of it has been scrolled past. */
type Place = { index: number; share: number } | End;

/** What a scroll event tells of its moment. The list itself may have gone on since. */
type Seen = { offset?: number; width?: number; height?: number };

const isEnd = (place?: Place): place is End => place !== undefined && 'endOffset' in place;

function readPlace(list: LegendListRef, seen: Seen, before?: Place): Place {
  const { scroll, scrollLength, contentLength, start, end, positionAtIndex, sizeAtIndex } = list.getState();
  const { offset = scroll, height = scrollLength } = seen;
  if (offset + height >= contentLength - END_TOLERANCE) return { endOffset: offset, contentLength };
  // The keyboard rises in steps, and the scroll after one is reported when the next has already moved the end away.
  // Only those who scroll up leave it.
  const isSameEnd = isEnd(before) && before.contentLength === contentLength;
  if (isSameEnd && offset >= before.endOffset - END_TOLERANCE) return before;
  let index = Math.max(0, start);
  while (index < end && positionAtIndex(index) + sizeAtIndex(index) <= scroll) index += 1;
  return { index, share: (scroll - positionAtIndex(index)) / sizeAtIndex(index) || 0 };
}

function returnTo(list: LegendListRef, place: Place): void {
  const { contentLength, scrollLength, positionAtIndex, sizeAtIndex } = list.getState();
  const offset = isEnd(place)
    ? contentLength - scrollLength
    : positionAtIndex(place.index) + place.share * sizeAtIndex(place.index);
  if (Number.isFinite(offset)) void list.scrollToOffset({ offset: Math.max(0, offset), animated: false });
}

/**
 * At another width, as when a phone is turned, the list keeps its offset into a row in points, which in a long answer
 * is another paragraph. This returns to the same share of the row.
 */
export function useKeptReadingPlace(list: RefObject<LegendListRef | null>) {
  const kept = useRef<{ width: number; place?: Place; frame?: number }>({ width: 0 });
  const stopHolding = useCallback(() => cancelAnimationFrame(kept.current.frame ?? 0), []);
  useEffect(() => stopHolding, [stopHolding]);

  /** For every scroll and every change of the content. A scroll that a new size causes may come before its layout. */
  const notePlace = useCallback(
    (seen: Seen = {}) => {
      const { width, frame, place } = kept.current;
      const isSteady = frame === undefined && Math.abs((seen.width ?? width) - width) <= SCROLLBAR_WIDTH;
      if (list.current && isSteady) kept.current.place = readPlace(list.current, seen, place);
    },
    [list],
  );

  const noteWidth = useCallback(
    (width: number) => {
      const { place, width: widthBefore } = kept.current;
      // A hidden screen has no width.
      if (width === 0 || width === widthBefore) return;
      kept.current.width = width;
      const until = performance.now() + REFLOW_MS;
      function hold(held: Place) {
        if (list.current) returnTo(list.current, held);
        kept.current.frame = performance.now() < until ? requestAnimationFrame(() => hold(held)) : undefined;
      }
      stopHolding();
      if (place && widthBefore > 0) hold(place);
    },
    [list, stopHolding],
  );

  /**
   * An error line, a taller composer or the keyboard takes room from below, and would cover the last message. Returns the
   * offset that it scrolls to. Empty space under that message doesn't push it out of sight.
   */
  const keepEndInView = useCallback(
    (height: number, hasSpaceUnderLast = false) => {
      if (!isEnd(kept.current.place) || !list.current) return undefined;
      const { contentLength, data, positionAtIndex } = list.current.getState();
      const end = contentLength - height;
      const offset = hasSpaceUnderLast ? Math.min(end, positionAtIndex(data.length - 1)) : end;
      if (offset <= 0) return undefined;
      void list.current.scrollToOffset({ offset, animated: false });
      return offset;
    },
    [list],
  );

  return { notePlace, noteWidth, keepEndInView };
}
