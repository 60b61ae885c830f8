// A collection's thumbnails may come as bare Base64 JPEG data.
import { asText, recordsIn, trimmedText, type UnknownRecord } from '@/core/values/narrow';

const JPEG_DATA = 'data:image/jpeg;base64,';

export function galleryImageSrc(value: unknown): string | undefined {
  const text = trimmedText(value);
  return !text || /^(data:|https?:\/\/)/i.test(text) ? text : JPEG_DATA + text;
}

export function normalizeVideoThumbnail(value: string | undefined): string | undefined {
  return !value || value.startsWith('data:image') ? value : JPEG_DATA + value;
}

export function normalizePlaylistItems(playlist: UnknownRecord | undefined): UnknownRecord | undefined {
  if (playlist?.media_type !== 'video' || !Array.isArray(playlist.items)) return playlist;
  const items = recordsIn(playlist.items).map((item) => ({
    ...item,
    media_id: item.media_id || item.video_id,
    thumbnail: normalizeVideoThumbnail(asText(item.thumbnail)),
  }));
  return { ...playlist, items };
}
