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

/** What a gallery calls the image, which may be too old for the library lists. */
export function titleInCollections(
  collections: (CollectionContent | undefined)[],
  mediaId: string,
): string | undefined {
  return collections.flatMap((content) => content?.items ?? []).find((item) => item.mediaId === mediaId)?.title;
}

export type CollectionChange = 'up' | 'down' | 'remove';

/** The items after the change, or nothing when it isn't possible, as for an item that is gone. */
export function changedItems(
  items: CollectionItem[],
  itemId: string,
  change: CollectionChange,
): CollectionItem[] | undefined {
  const index = items.findIndex((item) => item.itemId === itemId);
  const item = items[index];
  if (!item) return undefined;
  const changed = items.filter((other) => other !== item);
  if (change === 'remove') return changed;
  const target = change === 'up' ? index - 1 : index + 1;
  changed.splice(target, 0, item);
  return items[target] && changed;
}
