import { readMediaMarker, type MediaContentPart } from '@/core/message-list/mediaMarkers';
import { withoutRequests } from './mediaRequests';
import { readPieces, rememberByPiece, type Piece } from './pieces';
import { isInternalOnlyToolName } from './toolNames';
import { readToolOutput } from './toolOutputs';

/** What calls leave around them. */
export const STRAY_BRACKET_LINE = /^[ \t]*(?:\][\] \t]*|\][`'"]+[ \t]*|[`'"]+\][ \t]*)$/gm;
export const ORPHANED_TAIL = /(?:^|\n)[^\n<`]*\}<\/internal_tool>/gi;
/** A block's only line of code, which a model wrote where the name of a language belongs. */
export const CODE_BEHIND_FENCE = /^(`+)(?!`|[\w+#.-]*\s*\n)(.+)(\n[\s>]*)(?=\1\s*$)/;
const NOT_RESIDUE = /[^\s\]`[{}(),.;:'"\\/-]/;

/** An answer makes ten. Thousands of cards would freeze the app, also at its next start, which opens the last chat. */
const MAX_MARKERS = 100;

/** Nothing is left but white space and the punctuation that surrounded a call. */
export function isAssistantToolMarkupResidual(text?: string | null): boolean {
  return !NOT_RESIDUE.test(text ?? '');
}

/** Lengthens a tool's fences where its page holds some, so that markdown reads one block. */
export function fenced({ kind, raw, isOpen }: Piece): string {
  if (kind !== 'tool') return raw;
  const [fence = '', ...fences] = raw.match(/`{3,}/g) ?? [];
  // The last fence closes the block, unless the answer was stopped in it.
  const inner = isOpen ? fences : fences.slice(0, -1);
  const longest = inner.reduce((length, run) => Math.max(length, run.length + 1), fence.length);
  return longest === fence.length ? raw : raw.replace(/^`+|(?<!`)`+(?=\s*$)/g, '`'.repeat(longest));
}

/** What people read of a piece. Of a tool that is nothing, or its whole block if the tool is internal or has no name. */
const textOf = rememberByPiece((piece: Piece): string => {
  const { kind, raw } = piece;
  if (kind === 'code') return raw.replace(CODE_BEHIND_FENCE, '$1$3$2$3');
  if (kind === 'media' || kind === 'request') return withoutRequests(piece);
  if (kind === 'prose') {
    return raw
      .replace(ORPHANED_TAIL, '\n')
      .replace(STRAY_BRACKET_LINE, '')
      .replace(/\n{3,}/g, '\n\n');
  }
  const toolName = readToolOutput(piece)?.toolName;
  const isShown = kind === 'tool' && (toolName === undefined || isInternalOnlyToolName(toolName));
  return isShown ? fenced(piece) : '';
});

/** The shown texts of the pieces, with the line breaks that they need where something between them is hidden. */
function joinableTexts(pieces: readonly Piece[]): string[] {
  /** The last two characters that are shown. */
  let lastTwo = '';
  /** What a model glued to a tool or to the end of its code gets a line of its own. */
  let mustBreakLine = false;
  return pieces.map((piece) => {
    let text = textOf(piece);
    if (piece.kind === 'tool' && /\S$/.test(lastTwo)) mustBreakLine = true;
    if (!lastTwo) text = text.trimStart();
    else if (mustBreakLine && /^[^\r\n]/.test(text)) text = `\n${text}`;
    else if (piece.kind === 'prose' && lastTwo.endsWith('\n'))
      text = text.replace(/^\n+/, lastTwo === '\n\n' ? '' : '\n');
    if (text) {
      mustBreakLine = piece.kind !== 'prose' && text.endsWith('```');
      lastTwo = (lastTwo + text.slice(-2)).slice(-2);
    }
    return text;
  });
}

/** What people read of an answer: its text, and its parts where generated media stand between texts. */
export function showPieces(pieces: readonly Piece[], isGrowing = false): { text: string; parts: MediaContentPart[] } {
  const last = pieces.at(-1);
  // It may become something that isn't shown. Code is shown as it grows.
  const isHeldBack = isGrowing && last?.isOpen && last.kind !== 'code';
  const shown = isHeldBack ? pieces.slice(0, -1) : pieces;
  const texts = joinableTexts(shown);
  const text = texts.join('').trimEnd();
  if (isAssistantToolMarkupResidual(text)) return { text: '', parts: [] };

  const markers = shown.flatMap((piece, index) => {
    const part = readMediaMarker(piece);
    return part ? { index, part } : [];
  });
  if (markers.length === 0) return { text, parts: [{ type: 'text', text }] };

  const parts: MediaContentPart[] = [];
  let position = 0;
  const addTextUpTo = (end: number) => {
    const between = texts.slice(position, end).join('');
    if (between.trim()) parts.push({ type: 'text', text: end === texts.length ? between.trimEnd() : between });
  };
  for (const { index, part } of markers.slice(0, MAX_MARKERS)) {
    addTextUpTo(index);
    parts.push(part);
    position = index + 1;
  }
  addTextUpTo(texts.length);
  return { text, parts };
}

/** The text and the markers of generated media, in their order. Blank text between markers is left out. */
export function splitContentWithMediaMarkers(text?: string | null): MediaContentPart[] {
  return showPieces(readPieces(text ?? '')).parts;
}
