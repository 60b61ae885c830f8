import { readPieces, type Piece } from '@/core/assistant-text/pieces';

export const SHARED_MARKDOWN_TODO = 'shared-markdown';

const FENCE = '```';
/** The place before a closing fence that is glued to the last value of a tool. */
const GLUED_FENCE = /(?=```\s*$)(?<=[^\s`][ \t]*)/;

/** Gives the closing fences of the chosen blocks a line of their own. */
export function separateClosingFences(text: string, isChosen: (piece: Piece) => boolean): string {
  const pieces = readPieces(text);
  const texts = pieces.map((piece, index) => {
    const { kind, raw, isOpen } = piece;
    if (!isChosen(piece) || isOpen) return raw;
    const block = kind === 'tool' ? raw.replace(GLUED_FENCE, '\n') : raw;
    const next = pieces[index + 1]?.raw ?? '';
    return /[\r\n]$/.test(block) || /^(?:```|[\r\n]|$)/.test(next) ? block : `${block}\n`;
  });
  return texts.join('');
}

/** Moves prose that is glued to a closing code fence onto the next line. */
export function normalizeCodeFenceNewlines(text: string): string {
  return separateClosingFences(text, ({ kind }) => kind === 'code' || kind === 'tool');
}

/** Returns a test to be asked for each line in order: is this a fence line, or a line inside a fenced block? */
function createFenceTracker(): (line: string) => boolean {
  let openLength = 0;
  return (line) => {
    const runLength = /^\s*(`{3,})/.exec(line)?.[1]?.length ?? 0;
    if (openLength === 0) {
      openLength = runLength;
      return runLength > 0;
    }
    if (runLength >= openLength) openLength = 0;
    return true;
  };
}

/** Shortens each run of three or more line feeds to two. Code keeps its blank lines, since people copy it. */
export function collapseBlankLines(text: string): string {
  const isFenced = createFenceTracker();
  const lines = text.split('\n');
  // An empty first or last entry is the text's edge, not a line between two line feeds.
  const isBlank = (index: number) => lines[index] === '' && index > 0 && index < lines.length - 1;
  return lines.filter((line, index) => isFenced(line) || !isBlank(index) || !isBlank(index - 1)).join('\n');
}

export function transformOutsideFencedCodeBlocks(text: string, transform: (outside: string) => string): string {
  if (!text.includes(FENCE)) return transform(text);

  const isFenced = createFenceTracker();
  const pieces: string[] = [];
  let outside: string[] = [];
  const endStretch = () => {
    if (outside.length === 0) return;
    pieces.push(transform(outside.join('\n')));
    outside = [];
  };
  for (const line of text.split('\n')) {
    if (isFenced(line)) {
      endStretch();
      pieces.push(line);
    } else {
      outside.push(line);
    }
  }
  endStretch();
  return pieces.join('\n');
}

export function stripLeadingBracketArtifacts(text: string): string {
  return text.replace(/(^|\n)\]\s*/g, '$1');
}

export function stripLeadingBracketArtifactsOutsideFences(text: string): string {
  return transformOutsideFencedCodeBlocks(text, stripLeadingBracketArtifacts);
}
