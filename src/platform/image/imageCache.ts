import { Image } from 'expo-image';

/** The copies that image views keep of what they have shown. */
export interface ImageCache {
  clear(): Promise<void>;
}

export const imageCache: ImageCache = {
  async clear() {
    await Promise.all([Image.clearMemoryCache(), Image.clearDiskCache()]);
  },
};
