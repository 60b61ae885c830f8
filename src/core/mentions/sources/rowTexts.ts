import { parseTime } from '@/core/time/parseTime';

// A level may hold thousands of rows, and building a format costs far more than using it.
const DATE = new Intl.DateTimeFormat(undefined, { year: 'numeric', month: 'short', day: 'numeric' });
const DATE_AND_TIME = new Intl.DateTimeFormat(undefined, {
  year: 'numeric',
  month: 'short',
  day: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
});

function formatWith(format: Intl.DateTimeFormat, text: string | undefined): string | undefined {
  const time = parseTime(text);
  return time === undefined ? undefined : format.format(time);
}

/** An unreadable time has no text. */
export const localDate = (text: string | undefined) => formatWith(DATE, text);
export const localDateAndTime = (text: string | undefined) => formatWith(DATE_AND_TIME, text);

/** "1 plugin", "2 plugins". */
export function countText(count: number, noun: string): string {
  return `${count} ${noun}${count === 1 ? '' : 's'}`;
}

export function joinPresent(parts: readonly (string | undefined)[], separator: string): string {
  return parts.filter(Boolean).join(separator);
}
