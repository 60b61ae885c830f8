import { DATE_AND_TIME } from '@/core/time/formatDate';
import { parseTime } from '@/core/time/parseTime';
import { askPlatform, DEFAULT_DISPLAY_TIMEZONE, isValidIanaTimezone } from '@/core/time/timezones';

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

/** What a server reports when it knows nothing of where the user lives. */
const NON_DISPLAY_TIMEZONES = ['UTC', 'Etc/UTC', 'GMT'];

export function resolveDisplayTimezone(first?: string | null, second?: string | null): string {
  const usable = [first, second]
    .map((candidate) => candidate?.trim() ?? '')
    .find((name) => !NON_DISPLAY_TIMEZONES.includes(name) && isValidIanaTimezone(name));
  return usable ?? DEFAULT_DISPLAY_TIMEZONE;
}

/** The abbreviation or GMT offset that a zone has at an instant. */
export function shortTimezoneName(timeZone: string, time: number): string | undefined {
  const parts = askPlatform(() =>
    new Intl.DateTimeFormat(undefined, { timeZone, timeZoneName: 'short' }).formatToParts(time),
  );
  return parts?.find((part) => part.type === 'timeZoneName')?.value;
}
