import { defineFake } from '@/platform/fakes';
import type { ImageCache } from './imageCache';

export const fakeImageCache = defineFake(() => ({ fails: false, isEmpty: false }));

export const imageCache: ImageCache = {
  async clear() {
    if (fakeImageCache.fails) throw new Error('The image cache could not be cleared.');
    fakeImageCache.isEmpty = true;
  },
};
