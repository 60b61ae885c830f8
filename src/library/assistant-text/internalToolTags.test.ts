import { expect, it } from 'vitest';
import { contentHasMediaMarkers } from './internalToolTags';

it('finds the marker of a picture, and none in code', () => {
  const texts = ['A [MEDIA:image:1]', '`[MEDIA:image:1]`', '[MEDIA:image:', null];
  expect(texts.map(contentHasMediaMarkers)).toEqual([true, false, false, false]);
});
