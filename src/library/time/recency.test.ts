import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getRecencyBucketKey, groupItemsByRecency, paginateRecencyGroups } from './recency';

// The clocks of this zone go forward on 29 March 2026, the day before `now`.
beforeEach(() => vi.stubEnv('TZ', 'Europe/Berlin'));
afterEach(() => vi.unstubAllEnvs());

const now = Date.parse('2026-03-30T00:10:00+02:00');
const daysBack = (days: number) => new Date(2026, 2, 30 - days, 23).getTime();

test.each([
  [-1, 'today'],
  [0, 'today'],
  [1, 'yesterday'],
  [7, 'prev7'],
  [8, 'prev30'],
  [30, 'prev30'],
  [31, 'older'],
  [Number.NaN, 'older'],
])('%d calendar days back is %s', (days, key) => {
  expect(getRecencyBucketKey(daysBack(days), now)).toBe(key);
});

test('groups keep the order of their items and are cut to one common limit', () => {
  const groups = groupItemsByRecency([5, 0, 40, 3, 4, 0], daysBack, { now });
  expect(paginateRecencyGroups(groups, 4)).toEqual([
    { key: 'today', items: [0, 0] },
    { key: 'prev7', items: [5, 3] },
  ]);
  expect(paginateRecencyGroups(groups, -1)).toEqual([]);
  expect(groupItemsByRecency([0, 40], daysBack, { now, ascending: true }).map(({ key }) => key)).toEqual([
    'older',
    'today',
  ]);
});
