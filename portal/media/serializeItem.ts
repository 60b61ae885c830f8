import type { JsonRecord } from '../values.ts';
import { dataAddress, previewFile, TRACK_SECONDS, VIDEO_SECONDS } from './files/itemFiles.ts';
import type { MediaItem } from './MediaRecords.ts';

function fieldsOfType(item: MediaItem): JsonRecord {
  const { id, type, style, lyrics, lacksThumbnail, lacksDuration, expiryDisabled = false } = item;
  if (type === 'image') return { thumbnail_url: lacksThumbnail ? undefined : `/api/images/${id}?size=preview` };
  if (type === 'video') {
    const thumbnail_url = lacksThumbnail ? undefined : `/api/video/${id}/thumbnail`;
    return { thumbnail_url, duration_seconds: VIDEO_SECONDS, expiry_disabled: expiryDisabled };
  }
  return {
    style,
    lyrics,
    duration_seconds: lacksDuration ? undefined : TRACK_SECONDS,
    // The hosted portal's covers are on another host and need no token; a data address is the nearest thing.
    kie_image_url: lacksThumbnail ? undefined : dataAddress(previewFile(item)),
  };
}

/** A library item in the form that the app gets. */
export function serializeItem(item: MediaItem): JsonRecord {
  const { id, type, title, prompt, provider, createdAt } = item;
  return {
    [`${type}_id`]: id,
    title,
    prompt,
    user_prompt: prompt,
    provider,
    created_at: createdAt,
    ...fieldsOfType(item),
  };
}
