import { afterEach, expect, test, vi } from 'vitest';
import { formatTimezoneWithOffset, getTimezoneList, groupTimezonesByRegion } from './timezones';

afterEach(() => vi.restoreAllMocks());

test('a zone is labelled with its short name when the platform knows it', () => {
  expect(['Asia/Tokyo', 'Mars/Olympus'].map(formatTimezoneWithOffset)).toEqual(['Asia/Tokyo (GMT+9)', 'Mars/Olympus']);
});

test('an offset is whole also where the engine breaks it up, as on an iPhone', () => {
  vi.spyOn(Intl.DateTimeFormat.prototype, 'formatToParts').mockReturnValue([
    { type: 'timeZoneName', value: 'GMT' },
    { type: 'literal', value: '+' },
    { type: 'literal', value: '9' },
  ]);
  expect(formatTimezoneWithOffset('Asia/Tokyo')).toBe('Asia/Tokyo (GMT+9)');
});

test('zones are grouped by region, sorted, without empty groups', () => {
  vi.spyOn(Intl, 'supportedValuesOf').mockReturnValue([
    'Atlantic/Reykjavik',
    'Australia/Perth',
    'Antarctica/Troll',
    'UTC',
  ]);
  expect([...groupTimezonesByRegion()]).toEqual([
    ['UTC', ['UTC']],
    ['Australia', ['Antarctica/Troll', 'Australia/Perth']],
    ['Other', ['Atlantic/Reykjavik']],
  ]);
});

test('a platform that cannot list its zones gets the short list', () => {
  vi.spyOn(Intl, 'supportedValuesOf').mockImplementation(() => {
    throw new TypeError('undefined is not a function');
  });
  expect(getTimezoneList()).toHaveLength(11);
});
