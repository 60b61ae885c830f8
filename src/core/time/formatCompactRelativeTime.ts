import { DAY_MS, HOUR_MS, MINUTE_MS, WEEK_MS } from './units';

const WEEKS_BEFORE_DATE = 5;

/** The age label of a row. It counts elapsed time, not calendar days: last night can read "9h". */
export function formatCompactRelativeTime(timestamp: Date | number | string, now: Date | number = Date.now()): string {
  const date = new Date(timestamp);
  if (Number.isNaN(date.getTime())) return '';

  const elapsed = Number(now) - date.getTime();
  if (elapsed < MINUTE_MS) return 'now';
  if (elapsed < HOUR_MS) return `${Math.floor(elapsed / MINUTE_MS)}m`;
  if (elapsed < DAY_MS) return `${Math.floor(elapsed / HOUR_MS)}h`;
  if (elapsed < WEEK_MS) return `${Math.floor(elapsed / DAY_MS)}d`;
  if (elapsed < WEEKS_BEFORE_DATE * WEEK_MS) return `${Math.floor(elapsed / WEEK_MS)}w`;
  return formatMonthAndDay(date);
}

// Building a formatter costs many times more than using it, and every old row of a list needs one.
// It runs in UTC on the local calendar day, so it stays right when the device changes its zone.
let monthAndDay: Intl.DateTimeFormat | undefined;

function formatMonthAndDay(date: Date): string {
  monthAndDay ??= new Intl.DateTimeFormat(undefined, { month: 'short', day: 'numeric', timeZone: 'UTC' });
  return monthAndDay.format(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()));
}
