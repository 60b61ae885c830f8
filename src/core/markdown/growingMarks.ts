/*
 * The marks at the end of a text that is still being written. An open code span, link or emphasis is rendered as if it
 * were closed, so that its signs don't show for a moment and then vanish. Whatever may be plain text stays as it is:
 * "2 * 3", "5*3", a lone "`".
 */
import type { MarkdownIt, StateInline } from 'markdown-it';

/** One backtick opens code only when text follows it at once. */
const OPEN_CODE = /^(?:`[^`\s]|``+[^`])/;
/** A link's address up to the end of the text, perhaps with the beginning of a title. */
const OPEN_ADDRESS = /^\]\(\s*<?([^\s<>]*)(?:\s+(?:["'(][^]*)?)?$/;
/** A bracket shows once it's clear that it begins no link. The words in it wait for that only if they are few. */
const LONGEST_LABEL = 80;
const LONGEST_HELD_LABEL = 24;
const OPEN_AUTOLINK = /^<([a-z][a-z\d+.-]*:[^\s<>]*)$/i;

/** False within a link's label, which ends before the text does. */
const reachesGrowingEnd = ({ env, posMax, src }: StateInline) => env.isGrowing === true && posMax === src.length;

/** A mark that follows a word is as likely plain text: a product, an apostrophe. */
const endsWithWord = (text = '') => /\w$/.test(text);

function openCode(state: StateInline, isSilent: boolean): boolean {
  const { src, pos } = state;
  if (isSilent || src.charAt(pos) !== '`' || !reachesGrowingEnd(state) || endsWithWord(state.pending)) return false;
  const rest = src.slice(pos);
  const [marks = ''] = /^`+/.exec(rest) ?? [];
  const text = rest.slice(marks.length);
  if (!OPEN_CODE.test(rest) || new RegExp(`(?<!\`)${marks}(?!\`)`).test(text)) return false;
  state.push('code_inline', 'code', 0).content = text.trimStart();
  state.pos = state.posMax;
  return true;
}

function pushLink(state: StateInline, address: string, labelStart: number, labelEnd: number): void {
  const { posMax } = state;
  const link = state.push('link_open', 'a', 1);
  link.attrs = [['href', address]];
  link.meta = { isGrowing: true };
  Object.assign(state, { pos: labelStart, posMax: labelEnd, linkLevel: state.linkLevel + 1 });
  state.md.inline.tokenize(state);
  Object.assign(state, { pos: posMax, posMax, linkLevel: state.linkLevel - 1 });
  state.push('link_close', 'a', -1);
}

/** Runs where the parser has found no finished link. */
function openLink(state: StateInline, isSilent: boolean): boolean {
  const { src, pos, posMax } = state;
  if (isSilent || !/[[!<]/.test(src.charAt(pos)) || !reachesGrowingEnd(state)) return false;
  const autolink = OPEN_AUTOLINK.exec(src.slice(pos))?.[1];
  if (autolink) {
    pushLink(state, autolink, posMax, posMax);
    return true;
  }
  const bracket = src.startsWith('![', pos) ? pos + 1 : pos;
  const labelEnd = src.charAt(bracket) === '[' ? state.md.helpers.parseLinkLabel(state, bracket, true) : -1;
  const address = labelEnd < 0 ? undefined : OPEN_ADDRESS.exec(src.slice(labelEnd))?.[1];
  if (address === undefined) {
    const length = posMax - bracket;
    if (labelEnd >= 0 || src.charAt(bracket) !== '[' || length > LONGEST_LABEL) return false;
    state.pos = length > LONGEST_HELD_LABEL ? bracket + 1 : posMax;
    return true;
  }
  pushLink(state, address, bracket + 1, labelEnd);
  return true;
}

/** Gives every open mark a closing one. It runs after the finished pairs are found and before they are rendered. */
function closePairs(state: StateInline): void {
  if (!reachesGrowingEnd(state)) return;
  const { delimiters, tokens } = state;
  const open: typeof delimiters = [];
  let isInWord = false;
  for (let index = 0; index < delimiters.length; index++) {
    const mark = delimiters[index]!;
    if (delimiters[index - 1]?.token !== mark.token - 1) isInWord = endsWithWord(tokens[mark.token - 1]?.content);
    // What is open within a finished pair would end outside of it.
    if (mark.end > index) index = mark.end;
    else if (mark.open && mark.end < 0 && !isInWord) open.push(mark);
  }
  for (const mark of open.reverse()) {
    mark.end = delimiters.length;
    state.push('text', '', 0);
    delimiters.push({ ...mark, token: tokens.length - 1, end: -1, open: false, close: true });
  }
}

/** Makes the parser close the marks of a text whose `env` says `isGrowing`. */
export function closeGrowingMarks({ inline }: MarkdownIt): void {
  inline.ruler.before('backticks', 'open_code', openCode);
  inline.ruler.after('image', 'open_link', openLink);
  inline.ruler2.after('balance_pairs', 'close_pairs', closePairs);
}
