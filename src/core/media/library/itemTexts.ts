import { formatPlaybackTime } from '@/core/media/files/formatPlaybackTime';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import type { MediaLibraryItem } from './libraryItems';

export const joinCaption = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' · ');

export const libraryItemTitle = ({ title, prompt, id }: MediaLibraryItem) => title || prompt || id;

/** "3:05", or nothing for a length that is unknown or zero. */
export function formatDuration(value: unknown): string | undefined {
  const seconds = finiteNumber(value) ?? 0;
  return seconds > 0 ? formatPlaybackTime(Math.round(seconds)) : undefined;
}

export function libraryItemCaption({ style, duration, duration_seconds }: MediaLibraryItem): string {
  return joinCaption(asText(style), formatDuration(typeof duration === 'number' ? duration : duration_seconds));
}

export type ItemDescription = { title: string; prompt?: string; provider?: string; createdAt?: string };

/** A track or video has a `record` of its own; an image is known only from a library list. */
export function describeItem(
  type: MediaRunType,
  id: string,
  record?: UnknownRecord,
  listed?: MediaLibraryItem,
  collectedTitle?: string,
): ItemDescription {
  const isImage = type === 'image';
  return {
    title:
      asText(record?.title) || asText(record?.prompt) || (listed ? libraryItemTitle(listed) : collectedTitle || id),
    prompt: isImage ? listed?.prompt : asText(record?.prompt) || asText(record?.user_prompt),
    provider: asText(record?.provider) || asText(listed?.provider),
    createdAt: isImage ? listed?.createdAt : asText(record?.created_at),
  };
}
