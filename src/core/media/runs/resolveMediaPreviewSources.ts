import { resolveMediaCoverArtUrl } from '@/core/media/library/libraryItems';
import { firstIdText } from '@/core/media/mediaTypes';
import { asList, trimmedText, type UnknownRecord } from '@/core/values/narrow';

export type MediaPreviewSources = Record<'audioUrl' | 'imageUrl' | 'videoUrl' | 'coverArtUrl', string | null>;

export function resolveMediaPreviewSources(run: UnknownRecord | null | undefined): MediaPreviewSources {
  const fields = run ?? {};
  const musicId = trimmedText(fields.musicId);
  const videoId = trimmedText(fields.videoId);
  const imageId = firstIdText(asList(fields.imageIds)[0]);
  const audioPath = musicId && `/api/music/${musicId}/stream`;
  const imagePath = imageId && `/api/images/${imageId}?size=preview`;
  const videoPath = videoId && `/api/video/${videoId}/stream`;
  return {
    audioUrl: trimmedText(fields.audioDataUrl) || trimmedText(fields.audio_stream_url) || audioPath || null,
    imageUrl: trimmedText(asList(fields.imageThumbnails)[0]) || imagePath || trimmedText(fields.thumbnailUrl) || null,
    videoUrl: trimmedText(fields.video_url) || trimmedText(fields.video_data) || videoPath || null,
    coverArtUrl: resolveMediaCoverArtUrl(fields) || null,
  };
}
