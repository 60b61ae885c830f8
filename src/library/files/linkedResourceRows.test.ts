import { expect, test } from 'vitest';
import { flattenLinkedResources, sortLinkedResourceRows } from './linkedResourceRows';

const rows = flattenLinkedResources([
  {
    entryId: 'old',
    title: ' ',
    createdAt: '2026-01-01',
    organizationRoot: true,
    linkedResources: [
      { resourceId: 'a', resourceType: 'image' },
      {},
      { resourceId: 'b', resourceType: 'doc', label: 'B' },
    ],
  },
  {
    entryId: 'new',
    title: 'Notes',
    updatedAt: '2026-02-01',
    linkedResources: [{ resourceId: 'c', resourceType: 'doc' }],
  },
]);

test('a resource without an id has no row but keeps its position', () => {
  expect(rows.map((row) => [row.entryTitle, row.entryScope, row.resourceIndex])).toEqual([
    ['Untitled note', 'organization', 0],
    ['Untitled note', 'organization', 2],
    ['Notes', 'personal', 0],
  ]);
});

test.each([
  ['added-desc', 'cba'],
  ['type-name', 'bca'],
] as const)('rows sort by %s', (sort, order) => {
  expect(
    sortLinkedResourceRows(rows, sort)
      .map(({ resource }) => resource.resourceId)
      .join(''),
  ).toBe(order);
});
