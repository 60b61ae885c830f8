import { readPieces } from '@/core/assistant-text/pieces';

export type PdfPiece = { kind: 'prose' | 'code'; text: string };

/** Everything outside Windows-1252, the only encoding of a PDF's built-in fonts. */
const UNKNOWN_TO_THE_FONTS = /[^\n\u0020-\u007E\u00A0-\u00FF€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]/gu;

/** File systems take 255 bytes, and a character takes up to four. */
const MAX_NAME_CHARACTERS = 60;

const HIDDEN = ['thought', 'request', 'call'];

/** What an answer says, with its code and what its tools have found. */
export function toPdfPieces(answer: string): PdfPiece[] {
  const pieces: PdfPiece[] = [];
  for (const { kind, raw, body, isOpen } of readPieces(answer)) {
    const last = pieces.at(-1);
    if (kind === 'code' || kind === 'tool') pieces.push({ kind: 'code', text: body.trim() });
    else if (HIDDEN.includes(kind) && !isOpen) continue;
    else if (last?.kind === 'prose') last.text += raw;
    else pieces.push({ kind: 'prose', text: raw });
  }
  return pieces;
}

/** A single character that the fonts lack would make the writer garble its whole line. */
export function toPrintable(text: string): string {
  return text.normalize('NFC').replace(/\r\n?/g, '\n').replaceAll('\t', '    ').replace(UNKNOWN_TO_THE_FONTS, '?');
}

export function sanitizeFileName(title: string): string {
  const name = (title.trim() || 'conversation').toLowerCase().replace(/\s+|[/\\\p{Cc}]/gu, '_');
  return `${Array.from(name).slice(0, MAX_NAME_CHARACTERS).join('')}.pdf`;
}
