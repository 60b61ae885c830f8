import { sealAnswer } from '@/core/assistant-text/sealedText';
import { unseal } from '@/core/assistant-text/seals';
import { replaceClosedSpans } from '@/core/values/replaceClosedSpans';

export type PdfPiece = { kind: 'prose' | 'code'; text: string };

const HIDDEN_SPANS = [
  /<internal_tool>[\s\S]*?(<\/internal_tool>|$)/gi,
  /<tool_call[\s\S]*?(<\/tool_call>|$)/gi,
  /<think>[\s\S]*?(<\/think>|$)/gi,
  /<<<internal_tool_response>>>[\s\S]*?(<<<\/internal_tool_response>>>|$)/g,
];

const CODE_BLOCK = /```\w*\n([\s\S]*?)```/;

/** Everything outside Windows-1252, the only encoding of a PDF's built-in fonts. */
const UNKNOWN_TO_THE_FONTS = /[^\n\u0020-\u007E\u00A0-\u00FF€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]/gu;

/** File systems take 255 bytes, and a character takes up to four. */
const MAX_NAME_CHARACTERS = 60;

export function cleanContentForPdf(text: string): string {
  return HIDDEN_SPANS.reduce<string>((rest, pattern) => replaceClosedSpans(rest, pattern, ''), sealAnswer(text)).trim();
}

export function splitCodeBlocks(text: string): PdfPiece[] {
  // Splitting on a group leaves the code at the odd positions.
  return text
    .split(CODE_BLOCK)
    .map((piece, index): PdfPiece =>
      index % 2 ? { kind: 'code', text: piece.trim() } : { kind: 'prose', text: piece },
    )
    .filter((piece) => piece.text !== '');
}

/** A single character that the fonts lack would make the writer garble its whole line. */
export function toPrintable(text: string): string {
  return unseal(text)
    .normalize('NFC')
    .replace(/\r\n?/g, '\n')
    .replaceAll('\t', '    ')
    .replace(UNKNOWN_TO_THE_FONTS, '?');
}

export function sanitizeFileName(title: string): string {
  const name = (title.trim() || 'conversation').toLowerCase().replace(/\s+|[/\\\p{Cc}]/gu, '_');
  return `${Array.from(name).slice(0, MAX_NAME_CHARACTERS).join('')}.pdf`;
}
