import type { MediaRunType } from './mediaTypes';

const ITEM_COLLECTIONS = { image: 'images', music: 'music', video: 'video' };

/** An id as one segment of a path. Ids may come from the page's address, so none may lead to another endpoint. */
export function pathSegment(id: string): string {
  // An address resolves "." and ".." even when their dots are percent-encoded once.
  return encodeURIComponent(/^\.{1,2}$/.test(id) ? id.replaceAll('.', '%2E') : id);
}

/** Appends the values that are defined, in their order. */
export function withQuery(path: string, query: Record<string, string | number | boolean | undefined>): string {
  const pairs = Object.entries(query).flatMap(([key, value]) =>
    value === undefined ? [] : `${key}=${encodeURIComponent(value)}`,
  );
  return pairs.length > 0 ? `${path}?${pairs.join('&')}` : path;
}

export const mediaLibraryPath = (type: MediaRunType) => `/api/${ITEM_COLLECTIONS[type]}`;

export const mediaItemPath = (type: MediaRunType, id: string) => `${mediaLibraryPath(type)}/${pathSegment(id)}`;

export function mediaItemStreamPath(type: MediaRunType, id: string): string {
  return type === 'image' ? mediaItemPath(type, id) : `${mediaItemPath(type, id)}/stream`;
}

export const videoThumbnailPath = (id: string) => `${mediaItemPath('video', id)}/thumbnail`;
