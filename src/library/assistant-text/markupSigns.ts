export const LFM_TOOL_CALL_START = '<|tool_call_start|>';
export const LFM_TOOL_CALL_END = '<|tool_call_end|>';
export const LFM_TOOL_CALL_END_KIMI = '<|redacted_tool_call_end_kimi|>';
export const LFM_TOOL_CALL_END_TOKENS = [LFM_TOOL_CALL_END, LFM_TOOL_CALL_END_KIMI] as const;

/** Both patterns keep their search position, and are slow in a text full of unclosed signs. */
export const INTERNAL_TOOL_TAG_DISPLAY_REGEX = /<internal_tool>([\s\S]*?)<\/internal_tool>/gi;
export const MEDIA_MARKER_REGEX = /\[MEDIA:(image|music|video|model3d):([^\]]+)\]/g;

const ANY_CALL =
  /<\|(?:tool_call_(?:start|end)|redacted_tool_call_end_kimi)\||<\/?tool_call\b|<\|tool_call\|?>|<(?:search|paginate)_pasted_content\b/i;

export function textMayContainNonCanonicalToolCallMarkup(text?: string | null): boolean {
  return ANY_CALL.test(text ?? '');
}

export function isOrphanFenceGlueFragment(text?: string | null): boolean {
  return /^[\]`'"]{0,2}$/.test((text ?? '').trim());
}
