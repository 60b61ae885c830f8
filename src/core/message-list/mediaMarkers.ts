export type MediaMarkerType = 'image' | 'music' | 'video' | 'model3d';

export type MediaContentPart =
  | { type: 'text'; text: string }
  | { type: 'media'; mediaType: MediaMarkerType; runId: string };

export const MEDIA_MARKER_REGEX = /\[MEDIA:(image|music|video|model3d):([^\]]+)\]/g;

export function contentHasMediaMarkers(text?: string | null): boolean {
  return Boolean(text?.includes('[MEDIA:') && text.search(MEDIA_MARKER_REGEX) !== -1);
}

/** The text and the markers of generated media, in their order. Blank text between markers is left out. */
export function splitContentWithMediaMarkers(text?: string | null): MediaContentPart[] {
  if (!text) return [];
  const parts: MediaContentPart[] = [];
  let position = 0;
  const addTextUpTo = (end: number) => {
    const piece = text.slice(position, end);
    if (piece.trim()) parts.push({ type: 'text', text: piece });
  };

  for (const marker of text.matchAll(MEDIA_MARKER_REGEX)) {
    const [whole, mediaType, runId = ''] = marker;
    addTextUpTo(marker.index);
    parts.push({ type: 'media', mediaType: mediaType as MediaMarkerType, runId: runId.trim() });
    position = marker.index + whole.length;
  }
  addTextUpTo(text.length);
  return parts;
}
