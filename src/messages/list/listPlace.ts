import type { LegendListRef } from '@legendapp/list/react-native';
import type { LayoutRectangle } from 'react-native';
import { MESSAGE_LIST_BOTTOM_PADDING, shouldShowScrollToBottom } from '@/core/message-list/scrollRules';
import { spacing } from '@/theme/scales';

/** More than the padding under the last message. */
const END_TOLERANCE = 12;

/** What a list holds on to. */
export type Place =
  | { at: 'end' }
  /** The beginning of an answer, `down` the list by a share of its height, or lower where the chat ends before that. */
  | { at: 'answer'; key: string; down: number }
  /** What somebody reads further up: the first row in sight, and how much of it has been scrolled past. */
  | { at: 'row'; key: string; share: number; isFarFromEnd: boolean };

export function isFarFromEnd(list: LegendListRef): boolean {
  const { scroll, scrollLength, contentLength } = list.getState();
  return shouldShowScrollToBottom(scrollLength, contentLength, scroll);
}

function readRow(list: LegendListRef): Place {
  const { key = '', offset = 0 } = list.anchorVisibleContent({ hold: false }) ?? {};
  const share = offset / (list.getState().sizes.get(key) ?? Infinity);
  return { at: 'row', key, share, isFarFromEnd: isFarFromEnd(list) };
}

/** The newest answer, if it fits into the `room` that its row takes up at least. */
export function findShortAnswer(list: LegendListRef, room: number): string | undefined {
  const { data, sizes } = list.getState();
  const { key } = data.at(-1) ?? {};
  return room > 0 && Math.abs((sizes.get(key) ?? 0) - room) < 1 ? key : undefined;
}

export function readPlace(list: LegendListRef, answerRoom: number): Place {
  const { scroll, scrollLength, contentLength } = list.getState();
  if (scroll + scrollLength < contentLength - END_TOLERANCE) return readRow(list);
  const shortAnswer = findShortAnswer(list, answerRoom);
  // If the list got lower while held at its end, the room under a short answer would push the answer out of sight.
  return shortAnswer ? { at: 'answer', key: shortAnswer, down: 0 } : { at: 'end' };
}

/** Scrolls to the place, as far as the content reaches for now. Returns the offset, and the arrival there. */
export function goTo(list: LegendListRef, place: Place, animated = false) {
  const { data, scrollLength, contentLength, sizes, indexByKey, positionByKey } = list.getState();
  // A question that is refused at once takes its answer's row away, maybe before the list has got there.
  if (place.at === 'answer' && indexByKey(place.key) === undefined) place = { at: 'end' };
  const key: string = place.at === 'end' ? data.at(-1)?.key : place.key;
  const start = spacing.md + (positionByKey(key) ?? 0);
  let wanted = Infinity;
  if (place.at === 'answer') wanted = start - place.down * scrollLength;
  if (place.at === 'row') wanted = start + place.share * (sizes.get(key) ?? 0);
  const offset = Math.max(0, Math.min(contentLength - scrollLength, wanted));
  // By a row, not by the mere offset: the list may measure others on its way.
  const arrival = list.scrollToKey({ key, viewPosition: 0, viewOffset: start - offset, animated });
  return { offset, arrival };
}

/** A browser's list glides over the last screens only: rows that are first measured on a long way would move its end. */
export async function glideToEnd(list: LegendListRef): Promise<void> {
  const { scroll, scrollLength, contentLength } = list.getState();
  const offset = contentLength - 3 * scrollLength;
  if (scroll < offset) await list.scrollToOffset({ offset, animated: false });
  const { offset: end, arrival } = goTo(list, { at: 'end' }, true);
  await arrival;
  // An answer may have grown meanwhile. Whoever has stopped the glide stays there.
  if (Math.abs(list.getState().scroll - end) < 1) goTo(list, { at: 'end' });
}

/** Brings a part of the last row into view, unless a newer message has come. */
export async function goToPart(list: LegendListRef, rowKey: string, { y }: LayoutRectangle): Promise<void> {
  const { data, indexByKey, sizeAtIndex } = list.getState();
  const index = data.length - 1;
  if (indexByKey(rowKey) !== index) return;
  await list.scrollIndexIntoView({
    index,
    itemOffset: y,
    // What follows in the row comes into view too, as far as there is room.
    itemLength: sizeAtIndex(index) - y,
    viewportMargin: { end: MESSAGE_LIST_BOTTOM_PADDING },
  });
}
