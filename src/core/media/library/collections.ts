import { firstIdText, type MediaRunType } from '@/core/media/mediaTypes';
import { galleryImageSrc, normalizeVideoThumbnail } from '@/core/media/storage/thumbnails';
import { asText, finiteNumber, recordsIn, type UnknownRecord } from '@/core/values/narrow';

export type CollectionKind = 'gallery' | 'playlist';
export type CollectionRow = { id: string; name: string; itemCount: number };
export type CollectionItem = { itemId: string; mediaId: string; title: string; thumbnail?: string };
export type CollectionContent = { name: string; items: CollectionItem[] };

export const collectionKindOf = (type: MediaRunType): CollectionKind => (type === 'image' ? 'gallery' : 'playlist');

export const collectionIdOf = (kind: CollectionKind, record?: UnknownRecord) => firstIdText(record?.[`${kind}_id`]);

export function toCollectionRows(kind: CollectionKind, records: unknown): CollectionRow[] {
  return recordsIn(records)
    .map((record) => ({
      id: collectionIdOf(kind, record),
      name: asText(record.name) ?? '',
      itemCount: finiteNumber(record.item_count) ?? 0,
    }))
    .filter(({ id }) => id !== '');
}

function toGalleryItem(item: UnknownRecord): CollectionItem {
  return {
    itemId: firstIdText(item.item_id),
    mediaId: firstIdText(item.image_id),
    title: firstIdText(item.title, item.prompt, item.image_id),
    thumbnail: galleryImageSrc(item.thumbnail),
  };
}

function toPlaylistItem(item: UnknownRecord): CollectionItem {
  return {
    itemId: firstIdText(item.item_id),
    mediaId: firstIdText(item.media_id, item.music_id, item.video_id),
    title: firstIdText(item.title, item.media_id, item.item_id),
    thumbnail: normalizeVideoThumbnail(asText(item.thumbnail)),
  };
}

export function toCollectionContent(kind: CollectionKind, record: UnknownRecord): CollectionContent {
  const items = recordsIn(record.items);
  return { name: asText(record.name) ?? '', items: items.map(kind === 'gallery' ? toGalleryItem : toPlaylistItem) };
}

/** All item ids with one of them moved by a step, or nothing when that would leave the list. */
export function movedItemIds(items: CollectionItem[], index: number, step: -1 | 1): string[] | undefined {
  if (!items[index + step]) return undefined;
  const ids = items.map(({ itemId }) => itemId);
  ids.splice(index + step, 0, ...ids.splice(index, 1));
  return ids;
}
