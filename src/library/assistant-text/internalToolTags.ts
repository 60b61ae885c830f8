import { hasIncompleteInternalToolTag, withoutRequests } from '@/core/assistant-text/mediaRequests';
import { readPieces } from '@/core/assistant-text/pieces';
import { ORPHANED_TAIL } from '@/core/assistant-text/showPieces';
import { readMediaMarker } from '@/core/message-list/mediaMarkers';

/** Both patterns keep their search position, and are slow in a text full of unclosed signs. */
export const INTERNAL_TOOL_TAG_DISPLAY_REGEX = /<internal_tool>([\s\S]*?)<\/internal_tool>/gi;
export const MEDIA_MARKER_REGEX = /\[MEDIA:(image|music|video|model3d):([^\]]+)\]/g;

/** Removes the closed tags. One that the answer only quotes stays. */
export function stripInternalToolTagsForDisplay(text: string): string {
  const texts = readPieces(text).map((piece) =>
    piece.kind === 'prose' ? piece.raw.replace(ORPHANED_TAIL, '\n') : withoutRequests(piece),
  );
  return texts.join('');
}

export function detectIncompleteInternalToolTag(text: string): { isIncomplete: boolean; contentBefore: string } {
  const isIncomplete = hasIncompleteInternalToolTag(text);
  return { isIncomplete, contentBefore: isIncomplete ? text.slice(0, readPieces(text, true).at(-1)?.start) : text };
}

export function contentHasMediaMarkers(text?: string | null): boolean {
  return readPieces(text ?? '').some(readMediaMarker);
}
