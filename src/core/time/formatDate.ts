import { parseTime } from './parseTime';

export const DATE_AND_TIME: Intl.DateTimeFormatOptions = {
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
