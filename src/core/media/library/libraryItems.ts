import { mediaItemStreamPath, videoThumbnailPath } from '@/core/media/mediaPaths';
import { firstIdText, type MediaRunType } from '@/core/media/mediaTypes';
import { asRecord, asText, recordsIn, type UnknownRecord } from '@/core/values/narrow';
import { searchable } from '@/core/values/plainQuotes';

export const MEDIA_RUN_LIST_RESPONSE_KEYS = { image: 'images', music: 'music', video: 'videos' };
export const MEDIA_RUN_ID_FIELDS = { image: 'image_id', music: 'music_id', video: 'video_id' };

/** The portal's entry with all of its fields, and these in one spelling. */
export type MediaLibraryItem = UnknownRecord & {
  id: string;
  type: MediaRunType;
  title?: string;
  prompt?: string;
  thumbnailUrl?: string;
  mediaUrl?: string;
  createdAt?: string;
  metadata?: UnknownRecord;
};

export function unwrapMediaListPayload(answer: unknown, type: MediaRunType): unknown[] {
  const fields = asRecord(answer) ?? {};
  const tracks = type === 'music' ? fields.tracks : undefined;
  return [answer, fields[MEDIA_RUN_LIST_RESPONSE_KEYS[type]], tracks, fields.data].find(Array.isArray) ?? [];
}

export function getMediaListItemId(entry: UnknownRecord, type: MediaRunType): string {
  return firstIdText(entry[MEDIA_RUN_ID_FIELDS[type]], entry.id, entry.media_id);
}

export function normalizeMediaLibraryItems(entries: unknown[], type: MediaRunType): MediaLibraryItem[] {
  return recordsIn(entries)
    .map((entry) => ({
      ...entry,
      id: getMediaListItemId(entry, type),
      type,
      title: asText(entry.title) ?? asText(entry.name),
      prompt: asText(entry.prompt),
      thumbnailUrl: asText(entry.thumbnail_url) ?? asText(entry.thumbnailUrl),
      mediaUrl: asText(entry.url) ?? asText(entry.media_url),
      createdAt: asText(entry.created_at) ?? asText(entry.createdAt),
      metadata: asRecord(entry.metadata),
    }))
    .filter(({ id }) => id !== '');
}

export function libraryThumbPath({ id, type, thumbnailUrl, kie_image_url }: MediaLibraryItem): string | undefined {
  if (thumbnailUrl) return thumbnailUrl;
  if (type === 'image') return `${mediaItemStreamPath(type, id)}?size=preview`;
  return type === 'video' ? videoThumbnailPath(id) : asText(kie_image_url) || undefined;
}

export function resolveMediaCoverArtUrl(record: UnknownRecord | undefined): string | undefined {
  return asText(record?.kie_image_url) || asText(asRecord(record?.metadata)?.kie_image_url);
}

/** Keeps the items in which every word of the query occurs. */
export function filterLibraryItems(items: MediaLibraryItem[], query: string): MediaLibraryItem[] {
  const words = searchable(query).split(/\s+/).filter(Boolean);
  if (words.length === 0) return items;
  return items.filter(({ title, prompt, style, provider }) => {
    const text = searchable([title, prompt, style, provider].map(asText).join('\n'));
    return words.every((word) => text.includes(word));
  });
}
