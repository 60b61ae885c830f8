export type MediaFileKind = 'image' | 'music' | 'video';

const DEFAULT_EXTENSIONS: Record<MediaFileKind, string> = { image: 'png', music: 'mp3', video: 'mp4' };

const EXTENSIONS = new Map([
  ['audio/mpeg', 'mp3'],
  ['audio/mp3', 'mp3'],
  ['audio/wav', 'wav'],
  ['audio/x-wav', 'wav'],
  ['audio/mp4', 'm4a'],
  ['audio/aac', 'm4a'],
  ['video/mp4', 'mp4'],
  ['video/quicktime', 'mov'],
  ['video/webm', 'webm'],
  ['image/png', 'png'],
  ['image/jpeg', 'jpg'],
  ['image/webp', 'webp'],
  ['image/gif', 'gif'],
]);

export function extensionForMime(kind: MediaFileKind, mimeType: string | null | undefined): string {
  const [bareType = ''] = (mimeType ?? '').split(';');
  return EXTENSIONS.get(bareType.trim().toLowerCase()) ?? DEFAULT_EXTENSIONS[kind];
}

export function mediaCacheFileName(kind: MediaFileKind, id: string, extension: string): string {
  return `${kind}-${id.replace(/[^\w-]/g, '_')}.${extension}`;
}

/** Every name that the file may have been cached under, the likeliest first. */
export function possibleCacheFileNames(kind: MediaFileKind, id: string): string[] {
  const extensions = new Set([DEFAULT_EXTENSIONS[kind], ...EXTENSIONS.values()]);
  return Array.from(extensions, (extension) => mediaCacheFileName(kind, id, extension));
}

/** The content is on this device already. */
export function isLocalAddress(uri: string): boolean {
  return /^(file:\/\/|data:|blob:)/.test(uri);
}
