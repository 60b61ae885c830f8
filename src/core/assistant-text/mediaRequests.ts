import { readPieces, type Piece } from './pieces';
import { findSpans, removeSpans } from './spans';

const OPENER = /<internal_tool>/gi;
const CLOSER = /<\/internal_tool>/gi;
/** What is left around the removed requests: an empty block of code, or the tags of a call. */
const REMAINS = /^`{3,}\w*\s*`{3,}|<[|/]?tool_call\|?>/gi;
const MEDIA_TOOL = /["'](?:tool|tool_name)["']\s*:\s*["'](generate_(?:image|music|video|3d))["']/i;

/** The bodies of an answer's requests, each with the place of its tag in the answer. A block of code may hold several. */
export function findRequests(pieces: readonly Piece[]): { start: number; body: string }[] {
  const requests = pieces.filter(({ kind }) => kind === 'request');
  return requests.flatMap((piece) =>
    findSpans(piece.raw, OPENER, CLOSER).map(({ start, body }) => ({ start: piece.start + start, body })),
  );
}

/** What a piece holds beside its requests. */
export function withoutRequests({ kind, raw }: Piece): string {
  return kind === 'request' ? removeSpans(raw, OPENER, CLOSER).replace(REMAINS, '') : raw;
}

/** Whether the answer ends within a request. */
export function hasIncompleteInternalToolTag(answer: string): boolean {
  const last = readPieces(answer, true).at(-1);
  return last?.kind === 'request' && last.isOpen && /<internal/i.test(removeSpans(last.raw, OPENER, CLOSER));
}

/** The media tool that an answer asks for, as long as no media marker in it answers. */
export function getPendingMediaToolName(pieces: readonly Piece[]): string | undefined {
  if (pieces.some(({ kind }) => kind === 'media')) return undefined;
  const names = findRequests(pieces).flatMap(({ body }) => MEDIA_TOOL.exec(body)?.[1] ?? []);
  return names[0]?.toLowerCase();
}
