/*
 * An answer holds more than prose: code, thoughts, what tools have read, and calls that a model writes in its own markup.
 * A sign that begins markup in prose means nothing in code or in a web page. So an answer is read from its start, and what
 * has begun decides where it ends. Whatever else is asked of an answer is told from its pieces.
 */
import { findCodeBlock, findInlineCode } from './codeBlock';
import { skipLeakedOutput } from './leakedOutput';
import { skipLineBreak } from './lines';
import { matchEnd, matchFrom, type Stretch } from './spans';
import { findToolBlock, TOOL_BLOCK_OPENER } from './toolBlock';

export type Piece = {
  /** Prose includes code in its lines. A request asks this app for media; a call is one that no client carries out. */
  kind: 'prose' | 'code' | 'tool' | 'leak' | 'thought' | 'request' | 'call' | 'media';
  start: number;
  end: number;
  /** As it stands in the answer. */
  raw: string;
  /** Without the signs around it. */
  body: string;
  /** Nothing has ended it. In a finished answer that is damage. */
  isOpen: boolean;
};

type Markup = {
  kind: Piece['kind'];
  opener: RegExp;
  /** Without one, the opener is all of it. */
  closer?: RegExp;
  /** Unclosed in a finished answer, this markup goes on to the end. Any other is then plain text. */
  mayStayOpen?: boolean;
};

/** The next tool also ends a call that was left open. */
const TOOL_CALL = { closer: /<\/tool_call>|<[|/]?tool_call\|>|(?=```tool\n)/gi, mayStayOpen: true };

const MARKUP: Markup[] = [
  // A thought may hold tools, and their pages a closing tag. So these closers also match tools, to skip them.
  {
    kind: 'thought',
    opener: /<(?:think|thought|redacted_thinking)(?:\s[^<>\n]*)?>/iy,
    // A tag in backticks is one that the model thinks about.
    closer: /```tool\n|(?<!\s`(?=<\/\w+>`))<\/(?:think|thought|redacted_thinking)\s*>/gi,
    mayStayOpen: true,
  },
  {
    kind: 'thought',
    opener: /<\|channel\|>analysis<\|message\|>/y,
    closer: /```tool\n|<\|start\|>assistant<\|channel\|>final<\|message\|>/g,
    mayStayOpen: true,
  },
  { kind: 'request', opener: /<internal_tool>/iy, closer: /<\/internal_tool>/gi },
  { kind: 'call', opener: /<\|tool_call_start\|>/y, closer: /<\|(?:tool_call_end|redacted_tool_call_end_kimi)\|>/g },
  // Models that were trained on this tag may put a request into it.
  { ...TOOL_CALL, kind: 'request', opener: /<\|?tool_call\|?>(?=\s*<internal_tool>)/iy },
  { ...TOOL_CALL, kind: 'call', opener: /<\|?tool_call\|?>/iy },
  // A sentence may name this tag, and must be shown while it grows.
  { kind: 'call', opener: /<tool_calls>(?! \w|[.,:;)])/iy, closer: /<\/tool_calls>/gi },
  { kind: 'call', opener: /<(?:search|paginate)_pasted_content\b[^<>\n]*>/iy },
  { kind: 'call', opener: /<\|(?:tool_call_end|redacted_tool_call_end_kimi)\|>/y },
  { kind: 'media', opener: /\[MEDIA:(?:image|music|video|model3d):[^\][\n]+\]/iy },
  // The beginning of a request or call at the end of a growing answer. Nothing closes it.
  { kind: 'request', opener: /<internal(?:_\w*)?$/y, closer: /(?!)/g },
  { kind: 'call', opener: /<\|(?:to|re)[\w|]*$/y, closer: /(?!)/g },
];
const NAMED_YAML = /^```(?:ya?ml|tools)\r?\n(?:[^]*\n)?[ \t]*tool_name:/;
/** At the end of a growing answer, the tag may be incomplete. */
const REQUEST_IN_CODE = /^`{3,}\w*\s*<internal(?:_tool>|(?:_\w*)?$)/i;

/** What may begin a piece, and the end of a line. */
const SIGN = /`+|<|\[MEDIA:|\n/gi;
/** Prose of this length is cut behind a line, so that a long answer isn't read again from its start. */
const LONG_PROSE = 1000;

/** A slice would keep the whole answer in a browser's memory, in each version that it had while it grew. */
const copy = (text: string) => ` ${text}`.slice(1);

type Found = Stretch & { kind: Piece['kind'] };

/** Reads an answer, from behind the pieces that are `known`. While it grows, what has begun counts up to its end. */
export function readPieces(text: string, isGrowing = false, known: readonly Piece[] = []): Piece[] {
  const pieces = [...known];
  /** Markup and tools' indents that the rest of the answer doesn't close, so that it is searched only once for each. */
  const neverClosed = new Set<unknown>();
  let start = known.at(-1)?.end ?? 0;
  /** Code, but no tool's YAML, that a finished answer never closes. As this is damage, markup in it counts. */
  let openCode: Stretch | undefined;

  function add({ kind, start: from, bodyStart, bodyEnd, end, isOpen }: Found): void {
    const raw = copy(text.slice(from, end));
    pieces.push({ kind, start: from, end, raw, body: raw.slice(bodyStart - from, bodyEnd - from), isOpen });
    start = end;
  }

  function addUpTo(end: number, kind: Piece['kind'] = openCode ? 'code' : 'prose'): void {
    const bodyStart = Math.max(start, openCode?.bodyStart ?? 0);
    if (end > start) add({ kind, start, bodyStart, bodyEnd: end, end, isOpen: openCode !== undefined });
  }

  function findMarkup(from: number): Found | undefined {
    for (const markup of MARKUP) {
      const opener = neverClosed.has(markup) ? null : matchFrom(markup.opener, text, from);
      if (!opener) continue;
      const { kind, closer, mayStayOpen } = markup;
      const begun = { kind, start: from, bodyStart: matchEnd(opener) };
      if (!closer) return { ...begun, bodyEnd: begun.bodyStart, end: begun.bodyStart, isOpen: false };

      let end = matchFrom(closer, text, begun.bodyStart);
      while (end?.[0] === TOOL_BLOCK_OPENER) {
        end = matchFrom(closer, text, findToolBlock(text, end.index, isGrowing, neverClosed).end);
      }
      if (end) return { ...begun, bodyEnd: end.index, end: matchEnd(end), isOpen: false };
      if (isGrowing || mayStayOpen) return { ...begun, bodyEnd: text.length, end: text.length, isOpen: true };
      neverClosed.add(markup);
    }
    return undefined;
  }

  function findCode(backticks: RegExpExecArray): Found | undefined {
    const block = openCode ? undefined : findCodeBlock(text, backticks, start);
    const code = block ?? findInlineCode(text, backticks, isGrowing);
    if (!code) return undefined;
    const raw = text.slice(code.start, code.end);
    // Weak models put a request into a block of code, perhaps all in one line.
    if (REQUEST_IN_CODE.test(raw)) return { kind: 'request', ...code };
    if (!block) return { kind: 'prose', ...code };
    if (NAMED_YAML.test(raw) && !code.isOpen) return { kind: 'tool', ...code, end: skipLineBreak(text, code.end) };
    return { kind: 'code', ...code };
  }

  function findPiece(sign: RegExpExecArray): Found | undefined {
    if (!sign[0].startsWith('`')) return findMarkup(sign.index);
    if (sign[0] === '```' && text.startsWith(TOOL_BLOCK_OPENER, sign.index)) {
      return { kind: 'tool', ...findToolBlock(text, sign.index, isGrowing, neverClosed) };
    }
    return findCode(sign);
  }

  let position = start;
  while (position < text.length) {
    if (position === start && pieces.at(-1)?.kind === 'tool') addUpTo(skipLeakedOutput(text, start, isGrowing), 'leak');
    const sign = matchFrom(SIGN, text, Math.max(position, start));
    if (!sign) break;
    position = matchEnd(sign);
    if (sign[0] === '\n') {
      if (position - start > LONG_PROSE) addUpTo(position);
      continue;
    }
    const found = findPiece(sign);
    if (found?.kind === 'prose') {
      position = found.end;
    } else if (found) {
      addUpTo(found.start);
      if (found.kind === 'code' && found.isOpen && !isGrowing && !NAMED_YAML.test(text.slice(found.start))) {
        openCode = found;
      } else {
        add(found);
        position = start;
      }
    }
  }
  addUpTo(text.length);
  return pieces;
}

/** `read`, run once for each piece. */
export function rememberByPiece<Result>(read: (piece: Piece) => Result): (piece: Piece) => Result {
  const known = new WeakMap<Piece, { result: Result }>();
  return (piece) => {
    const entry = known.get(piece) ?? { result: read(piece) };
    known.set(piece, entry);
    return entry.result;
  };
}

/** Makes a reader for one answer. When the answer has grown, it reads only what is new, from the last piece on. */
export function createPieceReader(): (text: string, isGrowing: boolean) => Piece[] {
  let known: Piece[] = [];
  let lastText = '';
  return (text, isGrowing) => {
    const hasGrown = text.slice(0, lastText.length) === lastText;
    const pieces = readPieces(text, isGrowing, hasGrown ? known : []);
    // The last piece can still change, and turn out to be more of the prose before it.
    known = isGrowing ? pieces.slice(0, pieces.at(-2)?.kind === 'prose' ? -2 : -1) : [];
    lastText = text;
    return pieces;
  };
}
