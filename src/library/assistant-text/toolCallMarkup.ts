import { readPieces } from '@/core/assistant-text/pieces';
import { isAssistantToolMarkupResidual, STRAY_BRACKET_LINE } from '@/core/assistant-text/showPieces';
import { collapseBlankLines, transformOutsideFencedCodeBlocks } from './codeFences';

export const LFM_TOOL_CALL_START = '<|tool_call_start|>';
export const LFM_TOOL_CALL_END = '<|tool_call_end|>';
export const LFM_TOOL_CALL_END_KIMI = '<|redacted_tool_call_end_kimi|>';
export const LFM_TOOL_CALL_END_TOKENS = [LFM_TOOL_CALL_END, LFM_TOOL_CALL_END_KIMI] as const;

const ANY_CALL =
  /<\|(?:tool_call_(?:start|end)|redacted_tool_call_end_kimi)\||<\/?tool_call\b|<\|tool_call\|?>|<(?:search|paginate)_pasted_content\b/i;

export function textMayContainNonCanonicalToolCallMarkup(text?: string | null): boolean {
  return ANY_CALL.test(text ?? '');
}

export function isOrphanFenceGlueFragment(text?: string | null): boolean {
  return /^[\]`'"]{0,2}$/.test((text ?? '').trim());
}

/**
 * Removes tool calls that a model wrote in its own token or tag form. `maskIncomplete` also cuts off a call that
 * has begun and not ended. Returns "" when only residue is left.
 */
export function stripNonCanonicalToolCallMarkup(text?: string | null, { maskIncomplete = false } = {}): string {
  const withoutCalls = readPieces(text ?? '', maskIncomplete).flatMap(({ kind, raw }) => (kind === 'call' ? [] : raw));
  const rest = transformOutsideFencedCodeBlocks(withoutCalls.join(''), (outside) =>
    outside.replace(STRAY_BRACKET_LINE, ''),
  );
  return isAssistantToolMarkupResidual(rest) ? '' : collapseBlankLines(rest);
}
