import type { ImageCache } from './imageCache';

// A page can't empty the browser's cache.
export const imageCache: ImageCache = { async clear() {} };
