import { expect, test } from 'vitest';
import { chat, idsOf, pin } from '@/core/conversations/conversation.fixtures';
import { sortConversationsWithPinnedOnTop } from './pins';
import { buildPinnedItemsAfterToggle, serializePinnedItemsForStorage } from './storedPins';

test('pinned conversations lead in pin order, each once', () => {
  const pins = [pin('c', 5), pin('gone', 0), pin('d', 1), pin('b', 2, 'multimodel'), pin('d', 9)];
  expect(
    idsOf(
      sortConversationsWithPinnedOnTop(
        ['b', 'a', 'c', 'd'].map((id) => chat(id)),
        pins,
        'name-asc',
      ),
    ),
  ).toEqual(['d', 'c', 'a', 'b']);
});

test('stored pins are cleaned and numbered by their position', () => {
  const stored = [
    { id: ' a ', type: 'conversation', order: 5 },
    { id: 'x', type: 'folder', order: 1 },
    null,
    pin(' ', 0),
    pin('y', Number.NaN),
    pin('m', 2, 'multimodel'),
  ];
  expect(serializePinnedItemsForStorage(stored)).toEqual([
    { ...pin('a', 0), pinnedAt: expect.stringMatching(/^\d{4}-.*Z$/) },
    pin('m', 1, 'multimodel'),
  ]);
});

test('pinning again moves a pin to the end, and unpinning spares other types with the same id', () => {
  const pins = [pin('a', 3), pin('a', 4, 'multimodel'), pin('b', 7)];
  const others = [pin('a', 0, 'multimodel'), pin('b', 1)];
  expect(buildPinnedItemsAfterToggle(pins, 'a', false)).toEqual(others);
  expect(buildPinnedItemsAfterToggle(pins, 'a', true)).toMatchObject([
    ...others,
    { id: 'a', type: 'conversation', order: 2 },
  ]);
});
