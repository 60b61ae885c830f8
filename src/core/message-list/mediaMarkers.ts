import type { Piece } from '@/core/assistant-text/pieces';

export const MEDIA_MARKER_TYPES = ['image', 'music', 'video', 'model3d'] as const;

export type MediaMarkerType = (typeof MEDIA_MARKER_TYPES)[number];

export type MediaContentPart =
  | { type: 'text'; text: string }
  | { type: 'media'; mediaType: MediaMarkerType; runId: string };

/** The run id of a run that is being created. */
export const PLACEHOLDER_RUN_ID = 'generating';

const MARKER = /^\[MEDIA:(image|music|video|model3d):(.+)\]$/;

export function readMediaMarker({ kind, raw }: Piece): MediaContentPart | undefined {
  const [, mediaType, runId = ''] = (kind === 'media' && MARKER.exec(raw)) || [];
  return mediaType ? { type: 'media', mediaType: mediaType as MediaMarkerType, runId: runId.trim() } : undefined;
}
