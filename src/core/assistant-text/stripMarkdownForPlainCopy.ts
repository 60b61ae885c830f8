import { matchEnd, matchFrom } from './spans';

/** @public */
export const SHARED_MARKDOWN_TODO = 'shared-markdown';

// Code is taken out before the prose rules run and leaves its number between two private-use characters.
// Where the text holds that character itself it is taken out too, so nothing else can look like a mark.
const MARK = '\uE000';
const MARKED = /\uE000(\d+)\uE000/g;
const INLINE_CODE_OR_MARK = /`([^`\n]+)`|\uE000/g;

const FENCE_RUN = /`{3,}/g;
const INFO_LINE = /[\w+#.-]*\r?\n/y;

const HEADING = /^([ \t]*(?:(?:>|[-*+][ \t]|\d+\.[ \t])[ \t]*){0,16})#{1,6}[ \t]+/gm;
// What never closes matches to the end of its line and is put back, so the line is not read again for each opener.
const STRONG = /\*\*(?=\S)(?:(.*?\S)\*\*|.*)/g;
const EMPHASIS = /\*(?=[^\s*])(?:(.*?[^\s*])\*|.*)/g;
const IMAGE = /!\[([^[\]\n]*)\]\([^)\n]*(\))?/g;
const LINK = /\[([^[\]\n]*(?:\[[^[\]\n]*\][^[\]\n]*){0,8})\]\(([^)\n]*)(\))?/g;

/** The text without its last line when that holds only indentation; otherwise unchanged. */
function dropTrailingIndentation(text: string): string {
  const lineStart = text.lastIndexOf('\n') + 1;
  return text.slice(lineStart).trim() ? text : text.slice(0, lineStart);
}

function findClosingRun(text: string, opener: RegExpExecArray): RegExpExecArray | null {
  let run = matchFrom(FENCE_RUN, text, matchEnd(opener));
  while (run && run[0].length < opener[0].length) run = FENCE_RUN.exec(text);
  return run;
}

function takeOutCode(markdown: string): { prose: string; code: string[] } {
  const code: string[] = [];
  const mark = (content: string) => `${MARK}${code.push(content) - 1}${MARK}`;
  const markInline = (text: string) =>
    text.replace(INLINE_CODE_OR_MARK, (match, inner?: string) => mark(inner ?? match));

  let prose = '';
  let position = 0;
  for (let opener = matchFrom(FENCE_RUN, markdown, 0); opener; opener = matchFrom(FENCE_RUN, markdown, position)) {
    const closer = findClosingRun(markdown, opener);
    const infoLine = matchFrom(INFO_LINE, markdown, matchEnd(opener));
    if (!closer && !infoLine) break;

    const before = markdown.slice(position, opener.index);
    // The last block of a stopped answer has no closing fence and is code all the same.
    position = closer ? matchEnd(closer) : markdown.length;
    if (infoLine) {
      const body = markdown.slice(matchEnd(infoLine), closer?.index);
      prose += markInline(dropTrailingIndentation(before));
      prose += mark(closer ? dropTrailingIndentation(body).replace(/\r?\n$/, '') : body);
    } else {
      prose += markInline(before) + mark(markdown.slice(opener.index, position));
    }
  }
  return { prose: prose + markInline(markdown.slice(position)), code };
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
    .replace(MARKED, (_match, index: string) => code[Number(index)] ?? '');
}
