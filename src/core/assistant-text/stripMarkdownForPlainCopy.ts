import { readPieces } from './pieces';

// Code is taken out before the prose rules run and leaves its number between two private-use characters.
// Where the text holds that character itself it is taken out too, so nothing else can look like a mark.
const MARK = '\uE000';
const MARKED = /\uE000(\d+)\uE000/g;
const INLINE_CODE_OR_MARK = /(?<!`)`{3,}[^`\n]+`{3,}|`([^`\n]+)`|\uE000/g;

/** The words to which a model glued a fence. Without a letter, they are only the signs of a comment in code. */
const BEFORE_GLUED_FENCE = /^(?:(?!```).)+(?=```[\w+#.-]*[ \t]*$)(?<=\p{L}.*)/gmu;

const HEADING = /^([ \t]*(?:(?:>|[-*+][ \t]|\d+\.[ \t])[ \t]*){0,16})#{1,6}[ \t]+/gm;
// What never closes matches to the end of its line and is put back, so the line is not read again for each opener.
const STRONG = /\*\*(?=\S)(?:(.*?\S)\*\*|.*)/g;
const EMPHASIS = /(?<!\\)\*(?=[^\s*])(?:(.*?[^\s*\\])\*|.*)/g;
const IMAGE = /!\[([^[\]\n]*)\]\([^)\n]*(\))?/g;
const LINK = /\[([^[\]\n]*(?:\[[^[\]\n]*\][^[\]\n]*){0,8})\]\(([^)\n]*)(\))?/g;
const ESCAPED_SIGN = /\\([*_$#~])/g;

/** The text without its last line when that holds only indentation; otherwise unchanged. */
function dropTrailingIndentation(text: string): string {
  const lineStart = text.lastIndexOf('\n') + 1;
  return text.slice(lineStart).trim() ? text : text.slice(0, lineStart);
}

/** Markdown sees no code where a fence is glued to a line, but people who copy it want code. */
function separateFences(markdown: string, passesLeft = 12): string {
  const texts = readPieces(markdown).map(({ kind, raw, isOpen }) =>
    kind === 'prose' || isOpen ? raw.replace(BEFORE_GLUED_FENCE, '$&\n') : raw,
  );
  const separated = texts.join('');
  // The next block is only found once the fences before it are paired. Real answers need up to four passes.
  return separated === markdown || passesLeft === 0 ? separated : separateFences(separated, passesLeft - 1);
}

function takeOutCode(markdown: string): { prose: string; code: string[] } {
  const code: string[] = [];
  const mark = (content: string) => `${MARK}${code.push(content) - 1}${MARK}`;
  const markInline = (text: string) =>
    text.replace(INLINE_CODE_OR_MARK, (match, inner?: string) => mark(inner ?? match));

  // The last block of a stopped answer has no closing fence and is code all the same.
  const pieces = readPieces(separateFences(markdown));
  const prose = pieces.map(({ kind, raw, body, isOpen }, index) => {
    const next = pieces[index + 1];
    if (kind === 'code' || kind === 'tool') {
      const content = mark(isOpen ? body : body.replace(/\r?\n$/, ''));
      // A tool takes the line break behind it.
      return kind === 'tool' && next ? `${content}\n` : content;
    }
    return markInline(next?.kind === 'code' ? dropTrailingIndentation(raw) : raw);
  });
  return { prose: prose.join(''), code };
}

/** Plain text for the clipboard and the export. Code keeps every character and loses only its fences and backticks. */
export function stripMarkdownForPlainCopy(markdown: string): string {
  const { prose, code } = takeOutCode(markdown);
  const keepInner = (match: string, inner?: string) => inner ?? match;
  return prose
    .replace(HEADING, '$1')
    .replace(STRONG, keepInner)
    .replace(EMPHASIS, keepInner)
    .replace(IMAGE, (match, alt: string, closed?: string) => (closed ? `[${alt}]` : match))
    .replace(LINK, (match, text: string, address: string, closed?: string) => (closed ? `${text} (${address})` : match))
    .replace(/^>(?: |$)/gm, '')
    .replace(/^(?:[-*+]|\d+\.)[ \t]+/gm, '')
    .replace(ESCAPED_SIGN, '$1')
    .replace(MARKED, (_match, index: string) => code[Number(index)] ?? '');
}
