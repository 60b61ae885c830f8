import { replaceClosedSpans } from '@/core/values/replaceClosedSpans';

export type TextCleaner = (text: string) => string;

const TOOL_EXECUTED_MARKER = /\[TOOL_EXECUTED:[^\]]+(\]|$)/g;
/** Looser than the pattern of the display rules: it needs no line breaks. A "tools" fence isn't one. */
const TOOL_BLOCK = /```tool\b[\s\S]*?(```|$)/g;

export function defaultCleanToolOutputs(text: string): string {
  return replaceClosedSpans(text, TOOL_EXECUTED_MARKER, '').trim();
}

export function stripToolBlocksForStats(text: string): string {
  return defaultCleanToolOutputs(replaceClosedSpans(text, TOOL_BLOCK, ''));
}
