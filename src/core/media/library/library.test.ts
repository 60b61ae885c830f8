import { expect, test } from 'vitest';
import { changedItems, toCollectionContent, type CollectionChange } from './collections';
import { libraryItemCaption } from './itemTexts';
import {
  filterLibraryItems,
  libraryThumbPath,
  normalizeMediaLibraryItems,
  unwrapMediaListPayload,
} from './libraryItems';
import { buildMediaShareUrl, resolveShareTitle } from './shareTexts';

const entries = [
  {
    music_id: 'a',
    name: 'Night Drive',
    prompt: 'Empty motorway',
    style: 'Synth',
    duration_seconds: 125.6,
    kie_image_url: 'cover',
  },
  { media_id: 7, title: 'Night owl', duration: 0, duration_seconds: 9, provider: 4 },
  { title: 'Without an id' },
];

test.each(
  [entries, { music: entries }, { music: 1, tracks: entries }, { data: entries }].map((answer) => ({ answer })),
)('a library answer %#', ({ answer }) => {
  const items = normalizeMediaLibraryItems(unwrapMediaListPayload(answer, 'music'), 'music');
  expect(items.map((item) => [item.id, item.title, libraryItemCaption(item), libraryThumbPath(item)])).toEqual([
    ['a', 'Night Drive', 'Synth · 2:06', 'cover'],
    ['7', 'Night owl', '', undefined],
  ]);
});

test.each([
  ['  NIGHT   motor ', ['a']],
  ['driveempty', []],
  ['4', []],
  ['  ', ['a', '7']],
])('the search for "%s"', (query, ids) => {
  expect(filterLibraryItems(normalizeMediaLibraryItems(entries, 'music'), query).map(({ id }) => id)).toEqual(ids);
});

test("a gallery's thumbnails are addresses or bare JPEG data", () => {
  const items = [' AAAA ', 'https://a.example/1', ' '].map((thumbnail) => ({ thumbnail }));
  expect(toCollectionContent('gallery', { items }).items.map(({ thumbnail }) => thumbnail)).toEqual([
    'data:image/jpeg;base64,AAAA',
    'https://a.example/1',
    undefined,
  ]);
});

test('a share is titled with at most 80 characters of its prompt, and linked with one slash', () => {
  expect([80, 81].map((length) => resolveShareTitle({ title: ' ', prompt: 'x'.repeat(length) }))).toEqual([
    'x'.repeat(80),
    `${'x'.repeat(77)}...`,
  ]);
  expect(['abc', ''].map((id) => buildMediaShareUrl(id, 'https://a.example//'))).toEqual([
    'https://a.example/p/abc',
    '',
  ]);
});

test.each<[id: string, change: CollectionChange, order: string | undefined]>([
  ['b', 'up', 'bac'],
  ['b', 'down', 'acb'],
  ['b', 'remove', 'ac'],
  ['a', 'up', undefined],
  ['c', 'down', undefined],
  ['gone', 'remove', undefined],
])('in a gallery of a, b and c, the change "%s %s" gives %s', (id, change, order) => {
  const items = ['a', 'b', 'c'].map((itemId) => ({ itemId, mediaId: '', title: '' }));
  expect(
    changedItems(items, id, change)
      ?.map(({ itemId }) => itemId)
      .join(''),
  ).toBe(order);
});
