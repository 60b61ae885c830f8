import type { MessageRow } from './buildMessageRows';
import { rawMessageText } from './messageFields';

export const TYPICAL_ROW_HEIGHT = 140;

/** About what the list mounts when it opens: a screen and the distance that it renders ahead. */
const OPENING_HEIGHT = 1200;
const ROW_FRAME_HEIGHT = 60;
const HEIGHT_PER_CHARACTER = 0.5;

/**
 * The mean height of the rows that fill the list's end, judged by their texts. The list takes one estimate for all rows,
 * and with a low one it mounts a screenful of long answers of which only the last is in view.
 */
export function estimateRowHeight(rows: readonly MessageRow[]): number {
  let height = 0;
  let count = 0;
  for (; height < OPENING_HEIGHT; count++) {
    const row = rows[rows.length - 1 - count];
    if (!row) break;
    height += ROW_FRAME_HEIGHT + rawMessageText(row.message).length * HEIGHT_PER_CHARACTER;
  }
  return Math.max(TYPICAL_ROW_HEIGHT, Math.round(height / Math.max(1, count)));
}
