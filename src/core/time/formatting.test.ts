import { afterEach, expect, test, vi } from 'vitest';
import { formatCompactRelativeTime } from './formatCompactRelativeTime';
import { formatDate } from './formatDate';
import { formatDuration } from './formatDuration';
import { DAY_MS, HOUR_MS, MINUTE_MS } from './units';

const now = Date.parse('2026-04-09T23:30:00Z');

afterEach(() => vi.unstubAllEnvs());

test.each([
  [-10 * MINUTE_MS, 'now'],
  [59_000, 'now'],
  [MINUTE_MS, '1m'],
  [HOUR_MS - 1, '59m'],
  [HOUR_MS, '1h'],
  [DAY_MS - 1, '23h'],
  [DAY_MS, '1d'],
  [7 * DAY_MS - 1, '6d'],
  [7 * DAY_MS, '1w'],
  [34 * DAY_MS, '4w'],
  [Number.NaN, ''],
])('%d ms ago reads %j', (elapsed, label) => {
  expect(formatCompactRelativeTime(now - elapsed, now)).toBe(label);
});

test('from five weeks on the label is the local day, also after the device has changed its zone', () => {
  const label = (day: number) =>
    new Date(2026, 2, day).toLocaleDateString(undefined, { month: 'short', day: 'numeric' });
  vi.stubEnv('TZ', 'America/Chicago');
  expect(formatCompactRelativeTime(now - 35 * DAY_MS, now)).toBe(label(5));
  vi.stubEnv('TZ', 'Asia/Tokyo');
  expect(formatCompactRelativeTime(now - 35 * DAY_MS, now)).toBe(label(6));
});

test.each([
  [999, '999ms'],
  [1500, '1.5s'],
  [59_999, '60.0s'],
  [60_000, '1m 0s'],
  [75_500, '1m 15s'],
])('%i ms last %s', (ms, text) => {
  expect(formatDuration(ms)).toBe(text);
});

test('what is no date stays as it is', () => {
  expect(formatDate('soon')).toBe('soon');
});
