import { skipLineBreak } from '@/core/assistant-text/lines';
import { matchEnd, matchFrom } from '@/core/assistant-text/spans';
import { stripToolMarkerFenceGlue } from './toolMarkerGlue';

const FENCE = '```';
const CLOSING_FENCE = /\n```(?=[\r\n]|```|$)/g;
const MAX_PASSES = 50;
const MIN_PROSE_LENGTH = 20;
/** Holds every line beginning that the prose test knows, and more than `MIN_PROSE_LENGTH`. */
const HEAD_LENGTH = 32;

const OPENER_LINE = /(?:^|[\r\n])(```[^\r\n]*)/g;
const NON_BLANK = /\S/g;
const SURE_PROSE = /^(?:Let me grab|Based on|According to|Recent)/im;
const LIKELY_PROSE = [
  /\[TOOL_EXECUTED:/i,
  /^(?:\||#{1,6}\s)/m,
  /^(?:Let me|Here'?s|There appear|Overall,|The weather|I will assume)/im,
  /[.!?]\s+\*\*/,
  /\*\*[^*]+\*\*/,
];

function looksLikeProse(trimmed: string): boolean {
  if (SURE_PROSE.test(trimmed)) return true;
  return trimmed.length >= MIN_PROSE_LENGTH && LIKELY_PROSE.some((pattern) => pattern.test(trimmed));
}

function removeFirstOrphanOpener(text: string): string {
  const textEnd = text.trimEnd().length;
  let sawUnclosed = false;
  let opener = matchFrom(OPENER_LINE, text, 0);
  while (opener) {
    const lineEnd = matchEnd(opener);
    const bodyStart = skipLineBreak(text, lineEnd);
    const closing = sawUnclosed ? null : matchFrom(CLOSING_FENCE, text, bodyStart - 1);
    if (!closing) {
      // The first unclosed opener has the whole rest tested. If that is no prose, the rest after a later opener is a
      // part of it, and only its beginning can still turn out to be prose.
      const from = matchFrom(NON_BLANK, text, bodyStart)?.index ?? textEnd;
      const body = text.slice(from, sawUnclosed ? Math.min(from + HEAD_LENGTH, textEnd) : textEnd);
      if (looksLikeProse(body)) return text.slice(0, lineEnd - (opener[1] ?? '').length) + text.slice(bodyStart);
      sawUnclosed = true;
    }
    opener = matchFrom(OPENER_LINE, text, closing ? matchEnd(closing) : lineEnd);
  }
  return text;
}

/** Removes fence openers that never close and would show the rest of the answer as code. */
export function stripOrphanFenceSwallowingProse(text: string): string {
  if (!text.includes(FENCE)) return text;

  let current = text;
  for (let pass = 0; pass < MAX_PASSES; pass += 1) {
    const next = removeFirstOrphanOpener(current);
    if (next.length === current.length) break;
    current = next;
  }
  return stripToolMarkerFenceGlue(current);
}
