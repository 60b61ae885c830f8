import type { MentionMediaType } from '@/core/mentions/mentionData';
import { MEDIA_TYPE_ICONS } from '@/core/mentions/namespaces';
import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { idText, recordsAt } from './answerLists';
import { groupRow } from './groupRow';
import { joinPresent, localDate } from './rowTexts';

export const MENTION_MEDIA_TYPES: readonly MentionMediaType[] = ['images', 'music', 'video'];

const MEDIA_MENTION_TYPE_LABELS = { images: 'Images', music: 'Music', video: 'Videos' };
const MEDIA_MENTION_SUBTITLE_SUFFIX = { images: 'items', music: 'tracks', video: 'videos' };
const MEDIA_MENTION_TYPE_ENDPOINTS = { images: '/api/images', music: '/api/music', video: '/api/video' };
const MEDIA_MENTION_RESPONSE_KEYS = { images: 'images', music: 'music', video: 'videos' };
const MEDIA_MENTION_ID_FIELDS = { images: 'image_id', music: 'music_id', video: 'video_id' };

export function buildMediaTypeRootItems(counts: Record<MentionMediaType, number>): MentionBrowserItem[] {
  return MENTION_MEDIA_TYPES.map((type) =>
    groupRow({
      id: type,
      title: MEDIA_MENTION_TYPE_LABELS[type],
      subtitle: `${counts[type]} ${MEDIA_MENTION_SUBTITLE_SUFFIX[type]}`,
      icon: MEDIA_TYPE_ICONS[type],
      childCount: counts[type],
    }),
  );
}

export function buildMediaGalleryItem(item: UnknownRecord, mediaType: MentionMediaType): MentionBrowserItem {
  const id = idText(item[MEDIA_MENTION_ID_FIELDS[mediaType]]);
  const prompt = asText(item.prompt);
  const provider = asText(item.provider);
  const createdAt = asText(item.created_at);
  const thumbnailUrl = asText(item.thumbnail_url);
  const duration = finiteNumber(item.duration_seconds);
  const [width, height] = [finiteNumber(item.width), finiteNumber(item.height)];
  const title = asText(item.title) || prompt?.slice(0, 40) || `${MEDIA_MENTION_TYPE_LABELS[mediaType]} item`;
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
  const { data } = await adapter.get(`${MEDIA_MENTION_TYPE_ENDPOINTS[mediaType]}?page=1&limit=50&source=all`);
  return recordsAt(data, MEDIA_MENTION_RESPONSE_KEYS[mediaType]).map((item) => buildMediaGalleryItem(item, mediaType));
}
