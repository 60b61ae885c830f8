import type { MentionMediaType } from '@/core/mentions/mentionData';
import { MEDIA_TYPE_ICONS } from '@/core/mentions/namespaces';
import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { idText, recordsAt } from './answerLists';
import { groupRow } from './groupRow';
import { joinPresent, localDate } from './rowTexts';

export const MENTION_MEDIA_TYPES: readonly MentionMediaType[] = ['images', 'music', 'video'];

const MEDIA_LISTS = {
  images: { label: 'Images', unit: 'items', endpoint: '/api/images', responseKey: 'images', idField: 'image_id' },
  music: { label: 'Music', unit: 'tracks', endpoint: '/api/music', responseKey: 'music', idField: 'music_id' },
  video: { label: 'Videos', unit: 'videos', endpoint: '/api/video', responseKey: 'videos', idField: 'video_id' },
};

export function buildMediaTypeRootItems(counts: Record<MentionMediaType, number>): MentionBrowserItem[] {
  return MENTION_MEDIA_TYPES.map((type) =>
    groupRow({
      id: type,
      title: MEDIA_LISTS[type].label,
      subtitle: `${counts[type]} ${MEDIA_LISTS[type].unit}`,
      icon: MEDIA_TYPE_ICONS[type],
      childCount: counts[type],
    }),
  );
}

export function buildMediaGalleryItem(item: UnknownRecord, mediaType: MentionMediaType): MentionBrowserItem {
  const { label, idField } = MEDIA_LISTS[mediaType];
  const id = idText(item[idField]);
  const prompt = asText(item.prompt);
  const provider = asText(item.provider);
  const createdAt = asText(item.created_at);
  const thumbnailUrl = asText(item.thumbnail_url);
  const duration = finiteNumber(item.duration_seconds);
  const [width, height] = [finiteNumber(item.width), finiteNumber(item.height)];
  const title = asText(item.title) || prompt?.slice(0, 40) || `${label} item`;
  return {
    id,
    title,
    subtitle: joinPresent([provider, localDate(createdAt)], ' • '),
    preview: prompt,
    icon: MEDIA_TYPE_ICONS[mediaType],
    hasChildren: false,
    timestamp: createdAt,
    thumbnailUrl,
    durationSeconds: duration,
    mentionData: {
      sourceId: id,
      mediaId: id,
      mediaType,
      title,
      provider,
      prompt,
      thumbnailUrl,
      duration,
      dimensions: width && height ? { width, height } : undefined,
    },
  };
}

/** Lists the first page only. */
export async function fetchMediaGalleryItems(
  adapter: MentionHttpAdapter,
  mediaType: MentionMediaType,
): Promise<MentionBrowserItem[]> {
  const { endpoint, responseKey } = MEDIA_LISTS[mediaType];
  const { data } = await adapter.get(`${endpoint}?page=1&limit=50&source=all`);
  return recordsAt(data, responseKey).map((item) => buildMediaGalleryItem(item, mediaType));
}
