import { expect, test } from 'vitest';
import { isShareExpired, normalizeShareList } from './shareList';
import { buildCategoryRows, formatBytes } from './storageUtilization';
import { formatZindlesAmount, summarizeUsage } from './usage';

test.each([
  [Number.NaN, '0 B'],
  [-5, '0 B'],
  [1023, '1023 B'],
  [1024, '1 KB'],
  [1536, '1.5 KB'],
  [150.5 * 1024, '151 KB'],
  [1024 ** 5, '1024 TB'],
])('%d bytes read %s', (bytes, text) => {
  expect(formatBytes(bytes)).toBe(text);
});

test.each([
  [1_234_567, '1,234,567'],
  [1000.1, '1,000.1'],
  [0.125, '0.13'],
  [0.004, '0'],
])('%d Zindles read %s', (amount, text) => {
  expect(formatZindlesAmount(amount)).toBe(text);
});

test('storage lists the known categories that hold something, in their order', () => {
  const categories = {
    conversations: { bytes: 10 },
    other: { count: 1 },
    generated_music: { count: 0 },
    generated_images: { count: 2, bytes: 'x' },
  };
  expect(buildCategoryRows({ categories })).toEqual([
    { category: 'generated_images', count: 2, bytes: 0 },
    { category: 'conversations', count: 0, bytes: 10 },
  ]);
});

test("usage puts the primary key first, and prefers the portal's own total", () => {
  const usage_by_key = [
    { description: ' ', zindles_spent: 5, api_calls: 1 },
    null,
    { description: 'CI', zindles_spent: 9, api_calls: '2' },
    { description: 'App', zindles_spent: 1, api_calls: 3, is_primary: true },
  ];
  const summary = summarizeUsage({ data: { usage_by_key } });
  expect(summary.keys.map(({ description }) => description)).toEqual(['App', 'CI', 'API key']);
  expect(summary).toMatchObject({ totalZindles: 15, totalCalls: 4 });
  expect(summarizeUsage({ data: { usage_by_key, total_zindles: 0 } }).totalZindles).toBe(0);
});

test('shares are titled by their first user line and sorted newest first', () => {
  const says = (text: string) => [
    { type: 'assistant', text: 'Hi' },
    { type: 'user', text },
  ];
  const items = [
    { id: 'undated', shareType: 'Public' },
    { id: '' },
    { id: 'old', createdAt: '2026-01-01', dialogContent: says('\n First\r\nSecond') },
    { id: 'new', createdAt: '2026-02-01', shareType: 'public', dialogContent: says('x'.repeat(100)) },
  ];
  expect(normalizeShareList({ items }).map(({ id, title, shareType }) => [id, title, shareType])).toEqual([
    ['new', `${'x'.repeat(61)}...`, 'public'],
    ['old', 'First', 'private'],
    ['undated', '', 'private'],
  ]);
  expect([new Date(5).toISOString(), 'never', undefined].map((time) => isShareExpired(time, 5))).toEqual([
    true,
    false,
    false,
  ]);
});
