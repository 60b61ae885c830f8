// No media file is stored: each is made from its item's record when it is asked for.
import { readFileSync } from 'node:fs';
import type { MediaItem } from '../MediaRecords.ts';
import { composeMelody } from './composeMelody.ts';
import { drawPicture } from './drawPicture.ts';
import type { MediaFile } from './fileReply.ts';

export const TRACK_SECONDS = 60;
export const VIDEO_SECONDS = 4;

const FULL_WIDTH = 768;
const PREVIEW_WIDTH = 192;

function picture({ id, prompt, type, aspect = type === 'video' ? 16 / 9 : 1 }: MediaItem, width: number): MediaFile {
  return { type: 'image/png', bytes: drawPicture(`${prompt}${id}`, { width, height: Math.round(width / aspect) }) };
}

export function contentFile(item: MediaItem): MediaFile {
  if (item.type === 'image') return picture(item, FULL_WIDTH);
  if (item.type === 'music') return { type: 'audio/wav', bytes: composeMelody(item.id, TRACK_SECONDS) };
  return { type: 'video/mp4', bytes: readFileSync(new URL('./sample.mp4', import.meta.url)) };
}

/** A picture's preview, a track's cover or a video's thumbnail. */
export function previewFile(item: MediaItem): MediaFile {
  return picture(item, PREVIEW_WIDTH);
}

export function dataAddress({ type, bytes }: MediaFile): string {
  return `data:${type};base64,${bytes.toString('base64')}`;
}
