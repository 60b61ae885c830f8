import { expect, test } from 'vitest';
import { normalizeDocsList, pickDocsLanguage } from './helpArticles';

test.each([
  [['en', 'DE-AT'], 'de', 'DE-AT'],
  [['de-CH', 'DE'], 'de', 'DE'],
  [['de', 'EN'], 'fr', 'EN'],
  [['it', 'de'], 'fr', 'it'],
  [[], 'en', null],
])('of %j the language %s gets %s', (available, language, expected) => {
  expect(pickDocsLanguage(available, language)).toBe(expected);
});

test('articles need a file name, fall back to it, and sort without regard to case', () => {
  expect(
    normalizeDocsList([
      { filename: 'b.MD', title: ' ' },
      { filename: '' },
      7,
      { id: 'x', filename: 'z.md', title: 'A' },
    ]),
  ).toEqual([
    { id: 'x', filename: 'z.md', title: 'A' },
    { id: 'b', filename: 'b.MD', title: 'b' },
  ]);
});
