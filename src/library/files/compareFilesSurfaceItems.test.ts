import { expect, test } from 'vitest';
import { compareFilesSurfaceItems } from './compareFilesSurfaceItems';

const items = [
  { name: 'bare' },
  { name: 'item 10', sizeBytes: 1, dateModified: '2026-01-02', dateAdded: '2026-01-01', kind: 'image', source: 'b' },
  { name: 'Item 9', sizeBytes: 2, dateModified: '2026-01-01', dateAdded: '2026-01-02', kind: 'strange', source: 'a' },
  { name: 'folder', isFolder: true },
];

test.each([
  ['anything', 'bare, Item 9, item 10'],
  ['name_desc', 'item 10, Item 9, bare'],
  ['size_desc', 'Item 9, item 10, bare'],
  ['size_asc', 'item 10, Item 9, bare'],
  ['dateModified_desc', 'item 10, Item 9, bare'],
  ['dateModified_asc', 'Item 9, item 10, bare'],
  ['dateAdded_desc', 'Item 9, item 10, bare'],
  ['type', 'item 10, bare, Item 9'],
  ['source', 'bare, Item 9, item 10'],
  ['relevance', 'bare, item 10, Item 9'],
])('sorted by %s, the folder leads %s', (sort, order) => {
  const sorted = [...items].sort((a, b) => compareFilesSurfaceItems(a, b, sort));
  expect(sorted.map(({ name }) => name).join(', ')).toBe(`folder, ${order}`);
});
