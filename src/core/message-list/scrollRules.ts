import type { MessageRow } from './buildMessageRows';
import { rawMessageText } from './messageFields';

export const SCROLL_MIN_OVERFLOW = 50;
export const SCROLL_NEAR_BOTTOM_THRESHOLD = 150;
export const SCROLL_TO_BOTTOM_BUTTON_SIZE = 44;
export const SCROLL_TO_BOTTOM_BUTTON_GAP = 12;
export const SCROLL_TO_BOTTOM_CONTENT_GAP = 8;
export const MESSAGE_LIST_BOTTOM_PADDING = 20;
export const MESSAGE_ROW_GAP = 10;

export function shouldShowScrollToBottom(layoutHeight: number, contentHeight: number, offsetY: number): boolean {
  if (layoutHeight <= 0) return false;
  const overflows = contentHeight > layoutHeight + SCROLL_MIN_OVERFLOW;
  const isNearBottom = offsetY + layoutHeight >= contentHeight - SCROLL_NEAR_BOTTOM_THRESHOLD;
  return overflows && !isNearBottom;
}

export function getScrollToBottomStripHeight(): number {
  return SCROLL_TO_BOTTOM_BUTTON_SIZE + SCROLL_TO_BOTTOM_BUTTON_GAP + SCROLL_TO_BOTTOM_CONTENT_GAP;
}

/** The padding under the list. It grows once the button shows, which keeps the button from flickering. */
export function getMessageListBottomInset(showsButton: boolean): number {
  return showsButton ? getScrollToBottomStripHeight() : 0;
}

/**
 * Whether the list goes to the rows that have just been added at its end. A sent question must be seen, and so must
 * the place where its answer begins, unless the user is reading further up by then. Question and answer are added
 * together if another screen covered the list meanwhile, or another device has sent the question.
 */
export function shouldRevealNewRows(added: readonly MessageRow[], isFarFromEnd: boolean): boolean {
  const last = added.at(-1);
  const hasQuestion = added.some(({ message }) => message.role === 'user');
  if (hasQuestion && (last?.isStreaming || last?.message.role === 'user')) return true;
  return !isFarFromEnd && (hasQuestion || last?.isStreaming === true);
}

/** Whether an answer begins anew in the place of an old one. Its start may be screens away from the old one's buttons. */
export function beginsInPlace(rows: readonly MessageRow[], previous: readonly MessageRow[]): boolean {
  const row = rows.find(({ isStreaming }) => isStreaming);
  return row !== undefined && previous[row.index]?.isStreaming === false && rawMessageText(row.message) === '';
}

/**
 * The least height of the newest answer's row. With it, the list's end shows where that answer begins: halfway down. The
 * list doesn't follow an answer, which would otherwise grow out of sight at once.
 */
export function getAnswerRoom(layoutHeight: number): number {
  return layoutHeight / 2 - (MESSAGE_LIST_BOTTOM_PADDING - MESSAGE_ROW_GAP);
}
