import { findSpans } from '@/core/assistant-text/spans';

export const MEDIA_MARKER_TYPES = ['image', 'music', 'video', 'model3d'] as const;

export type MediaMarkerType = (typeof MEDIA_MARKER_TYPES)[number];

export type MediaContentPart =
  | { type: 'text'; text: string }
  | { type: 'media'; mediaType: MediaMarkerType; runId: string };

/** The run id of a run that is being created. */
export const PLACEHOLDER_RUN_ID = 'generating';

/**
 * One marker, with its type and run id captured. Searching with it is quadratic in a text full of unclosed ones.
 * @public
 */
export const MEDIA_MARKER_REGEX = /\[MEDIA:(image|music|video|model3d):([^\]]+)\]/g;

const OPENER = /\[MEDIA:(?:image|music|video|model3d):(?!\])/g;
const CLOSER = /\]/g;

/** An answer makes ten. Thousands of cards would freeze the app, also at its next start, which opens the last chat. */
const MAX_MARKERS = 100;

const findMarkers = (text: string) =>
  text.includes('[MEDIA:') ? findSpans(text, OPENER, CLOSER).spans.slice(0, MAX_MARKERS) : [];

export function contentHasMediaMarkers(text?: string | null): boolean {
  return findMarkers(text ?? '').length > 0;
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

  for (const { start, end, body } of findMarkers(text)) {
    const mediaType = text.slice(start, end).split(':', 2)[1] as MediaMarkerType;
    addTextUpTo(start);
    parts.push({ type: 'media', mediaType, runId: body.trim() });
    position = end;
  }
  addTextUpTo(text.length);
  return parts;
}
