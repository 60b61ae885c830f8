import { parseTime } from './parseTime';
import { resolveDisplayTimezone, shortTimezoneName } from './timezones';

const DATE_AND_TIME: Intl.DateTimeFormatOptions = {
  year: 'numeric',
  month: 'short',
  day: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
};

// Building a formatter costs far more than using one, and every row of a list formats a date.
let deviceFormat: Intl.DateTimeFormat | undefined;

/** Date and time in the device's locale and zone. A text that names no instant comes back as it is. */
export function formatDate(text: string): string {
  const time = parseTime(text);
  if (time === undefined) return text;
  deviceFormat ??= new Intl.DateTimeFormat(undefined, DATE_AND_TIME);
  return deviceFormat.format(time);
}

/** Date and 24-hour time in the account's display zone, followed by that zone's name. */
export function formatScheduleInstant(
  instant?: string | null,
  { displayTimezone, includeTimezoneLabel = true }: { displayTimezone?: string; includeTimezoneLabel?: boolean } = {},
): string {
  if (!instant) return 'Unknown';
  const time = parseTime(instant);
  if (time === undefined) return instant;

  const timeZone = resolveDisplayTimezone(displayTimezone);
  // `hour12: false` would write midnight as "24:00" in some locales.
  const text = new Intl.DateTimeFormat(undefined, { ...DATE_AND_TIME, hourCycle: 'h23', timeZone }).format(time);
  return includeTimezoneLabel ? `${text} (${shortTimezoneName(timeZone, time) ?? timeZone})` : text;
}
