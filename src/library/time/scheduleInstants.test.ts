import { expect, test } from 'vitest';
import { formatScheduleInstant, resolveDisplayTimezone } from './scheduleInstants';

test.each([
  [' UTC ', 'Etc/UTC', 'Europe/Berlin'],
  ['Mars/Olympus', ' America/Chicago', 'America/Chicago'],
  ['Asia/Tokyo', 'America/Chicago', 'Asia/Tokyo'],
])('of %j and %j, %s is shown', (first, second, zone) => {
  expect(resolveDisplayTimezone(first, second)).toBe(zone);
});

test('a scheduled instant shows in the display zone, and what is no date stays as it is', () => {
  expect(formatScheduleInstant('2026-01-05T23:05:00Z')).toMatch(/\b00[:.]05.* \(.+\)$/);
  expect(
    formatScheduleInstant('2026-01-05T05:05:00Z', { displayTimezone: 'Asia/Tokyo', includeTimezoneLabel: false }),
  ).toMatch(/14[:.]05$/);
  expect([formatScheduleInstant(), formatScheduleInstant('tomorrow')]).toEqual(['Unknown', 'tomorrow']);
});
