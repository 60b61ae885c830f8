import { collapseBlankLines, transformOutsideFencedCodeBlocks } from './codeFences';
import { findSpans, matchFrom, removeRanges, removeSpans } from './spans';

/** @public */
export const LFM_TOOL_CALL_START = '<|tool_call_start|>';
export const LFM_TOOL_CALL_END = '<|tool_call_end|>';
export const LFM_TOOL_CALL_END_KIMI = '<|redacted_tool_call_end_kimi|>';
export const LFM_TOOL_CALL_END_TOKENS = [LFM_TOOL_CALL_END, LFM_TOOL_CALL_END_KIMI] as const;

const PARTIAL_TOKENS = ['<|tool_call_start', '<|tool_call', '<|tool_call_end', '<|redacted_tool_call'];
const END_TOKEN_HEAD_LENGTH = 4;

const START_TOKEN = /<\|tool_call_start\|>/g;
const END_TOKEN = /<\|(?:tool_call_end|redacted_tool_call_end_kimi)\|>/g;
const CALL_OPENER = /<tool_call>/gi;
const CALL_CLOSER = /<\/tool_call>/gi;
const CALLS_OPENER = /<tool_calls>/gi;
const CALLS_CLOSER = /<\/tool_calls>/gi;
const PIPE_OPENER = /<\|?tool_call\|?>/gi;
const PIPE_CLOSER = /<[|/]?tool_call\|>/gi;
const PASTED_CONTENT_OPENER = /<(?:search|paginate)_pasted_content\b/gi;
const TAG_END = />/g;

const ANY_MARKUP =
  /<\|(?:tool_call_(?:start|end)|redacted_tool_call_end_kimi)\||<\/?tool_call\b|<\|tool_call\|?>|<(?:search|paginate)_pasted_content\b/i;
const STRAY_BRACKET_LINE = /^[ \t]*(?:\][\] \t]*|\][`'"]+[ \t]*|[`'"]+\][ \t]*)$/gm;
const NOT_RESIDUE = /[^\s\]`[{}(),.;:'"\\/-]/;

export function textMayContainNonCanonicalToolCallMarkup(text?: string | null): boolean {
  return ANY_MARKUP.test(text ?? '');
}

/** True when nothing is left but white space and the punctuation that surrounded a tool call. */
export function isAssistantToolMarkupResidual(text?: string | null): boolean {
  return !NOT_RESIDUE.test(text ?? '');
}

export function isOrphanFenceGlueFragment(text?: string | null): boolean {
  return /^[\]`'"]{0,2}$/.test((text ?? '').trim());
}

function findUnfinishedCall(text: string): number | undefined {
  const occursFrom = (pattern: RegExp, from: number) => matchFrom(pattern, text, from) !== null;

  const startToken = findSpans(text, START_TOKEN, END_TOKEN).unclosed;
  if (startToken) return startToken.index;

  for (const partial of PARTIAL_TOKENS) {
    const at = text.lastIndexOf(partial);
    if (at !== -1 && !occursFrom(END_TOKEN, at) && !occursFrom(CALL_CLOSER, at) && !text.includes('|>', at)) return at;
  }

  for (const endToken of LFM_TOOL_CALL_END_TOKENS) {
    const at = text.lastIndexOf(endToken.slice(0, END_TOKEN_HEAD_LENGTH));
    if (at === -1 || text.includes(endToken) || occursFrom(END_TOKEN, at)) continue;
    // A pipe-form call begins like an end token, and once it is closed the answer behind it must show.
    if (!occursFrom(PIPE_CLOSER, at)) return at;
  }

  let lastCall: number | undefined;
  for (let call = matchFrom(CALL_OPENER, text, 0); call; call = CALL_OPENER.exec(text)) lastCall = call.index;
  if (lastCall !== undefined && !occursFrom(CALL_CLOSER, lastCall)) return lastCall;

  const pipe = matchFrom(PIPE_OPENER, text, 0);
  if (pipe && !occursFrom(PIPE_CLOSER, pipe.index) && !occursFrom(CALL_CLOSER, pipe.index)) return pipe.index;
  return undefined;
}

function removePipeCalls(text: string): string {
  const { spans, unclosed } = findSpans(text, PIPE_OPENER, PIPE_CLOSER);
  return removeRanges(text, unclosed ? [...spans, { start: unclosed.index, end: text.trimEnd().length }] : spans);
}

function removeCalls(text: string): string {
  let rest = removeSpans(text, START_TOKEN, END_TOKEN);
  rest = removeSpans(rest, CALL_OPENER, CALL_CLOSER);
  rest = removeSpans(rest, CALLS_OPENER, CALLS_CLOSER);
  rest = removePipeCalls(rest);
  rest = removeSpans(rest, PASTED_CONTENT_OPENER, TAG_END);
  return rest.replace(END_TOKEN, '');
}

/**
 * Removes tool calls that a model wrote in its own token or tag form. `maskIncomplete` also cuts off a call that
 * has begun and not ended. Returns "" when only residue is left.
 */
export function stripNonCanonicalToolCallMarkup(
  text?: string | null,
  { maskIncomplete = false }: { maskIncomplete?: boolean } = {},
): string {
  let rest = text ?? '';
  if (rest.includes('<')) rest = removeCalls(maskIncomplete ? rest.slice(0, findUnfinishedCall(rest)) : rest);
  if (rest.includes(']')) {
    rest = transformOutsideFencedCodeBlocks(rest, (outside) => outside.replace(STRAY_BRACKET_LINE, ''));
  }
  return isAssistantToolMarkupResidual(rest) ? '' : collapseBlankLines(rest);
}
