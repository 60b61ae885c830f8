import { asList, asRecord } from '@/core/values/narrow';

const EXTENSIONS = new Map([
  ['audio/mpeg', '.mp3'],
  ['audio/mp3', '.mp3'],
  ['audio/wav', '.wav'],
  ['audio/x-wav', '.wav'],
  ['audio/webm', '.webm'],
  ['video/webm', '.webm'],
  ['audio/mp4', '.m4a'],
  ['audio/x-m4a', '.m4a'],
  ['audio/ogg', '.ogg'],
  ['audio/vorbis', '.ogg'],
  ['audio/aac', '.aac'],
  ['audio/flac', '.flac'],
]);

/** Some recorders call their audio "video/mp4". */
export function normalizeDictationMimeType(type: string): string {
  return /^\s*video\/mp4\s*(;|$)/i.test(type) ? 'audio/mp4' : type.trim();
}

/** For a type that the table doesn't hold, such as one with parameters, the subtype is the extension. */
export function extensionFromDictationMime(type: string): string {
  const normalized = normalizeDictationMimeType(type).toLowerCase();
  const subtype = /\/([^;]*)/.exec(normalized)?.[1]?.trim();
  return EXTENSIONS.get(normalized) ?? `.${subtype || 'webm'}`;
}

export function getStreamAudioFailedChunkCount(status: unknown): number {
  return asList(asRecord(status)?.failed_chunks).length;
}

export function getStreamAudioPendingChunkCount(status: unknown): number {
  return asList(asRecord(status)?.pending_chunks).length;
}
