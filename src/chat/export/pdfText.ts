import { readPieces } from '@/core/assistant-text/pieces';
import { CODE_BEHIND_FENCE } from '@/core/assistant-text/showPieces';
import { replaceClosedSpans } from '@/core/values/replaceClosedSpans';

export type PdfPiece = { kind: 'prose' | 'code'; text: string };

/** Everything outside Windows-1252, the only encoding of a PDF's built-in fonts. */
const UNKNOWN_TO_THE_FONTS = /[^\n\u0020-\u007E\u00A0-\u00FF€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]/gu;

/** File systems take 255 bytes, and a character takes up to four. */
const MAX_NAME_CHARACTERS = 60;

const HIDDEN = ['thought', 'request', 'call'];
const HIDDEN_SPANS = [
  /<tool_call[\s\S]*?(<\/tool_call>|$)/gi,
  /<<<internal_tool_response>>>[\s\S]*?(<<<\/internal_tool_response>>>|$)/g,
];

const withoutHiddenSpans = (prose: string) =>
  HIDDEN_SPANS.reduce<string>((rest, pattern) => replaceClosedSpans(rest, pattern, ''), prose);

/** What an answer says, with its code and what its tools have found. */
export function toPdfPieces(answer: string): PdfPiece[] {
  const pieces: PdfPiece[] = [];
  for (const { kind, raw, body, isOpen } of readPieces(answer)) {
    if (!isOpen && HIDDEN.includes(kind)) continue;
    const last = pieces.at(-1);
    if (!isOpen && (kind === 'code' || kind === 'tool')) {
      const text = CODE_BEHIND_FENCE.exec(raw)?.[2] ?? body.trim();
      // A tool takes the line break behind it.
      pieces.push({ kind: 'code', text }, { kind: 'prose', text: kind === 'tool' ? '\n' : '' });
    } else if (last?.kind === 'prose') last.text += raw;
    else pieces.push({ kind: 'prose', text: raw });
  }
  for (const piece of pieces) {
    if (piece.kind === 'prose') piece.text = withoutHiddenSpans(piece.text);
    if (piece === pieces[0]) piece.text = piece.text.trimStart();
    if (piece === pieces.at(-1)) piece.text = piece.text.trimEnd();
  }
  return pieces.filter(({ text }) => text !== '');
}

/** A single character that the fonts lack would make the writer garble its whole line. */
export function toPrintable(text: string): string {
  return text.normalize('NFC').replace(/\r\n?/g, '\n').replaceAll('\t', '    ').replace(UNKNOWN_TO_THE_FONTS, '?');
}

export function sanitizeFileName(title: string): string {
  const name = (title.trim() || 'conversation').toLowerCase().replace(/\s+|[/\\\p{Cc}]/gu, '_');
  return `${Array.from(name).slice(0, MAX_NAME_CHARACTERS).join('')}.pdf`;
}
