import { isRecord } from '@/core/values/narrow';

import type { SealedText } from './sealedText';
import { findSpans, matchEnd, removeSpans } from './spans';

export type ReasoningTrace = {
  text: string;
  startedAt?: number;
  durationMs?: number;
  /** "inline" when the trace was read from the message text and not stored beside it. */
  source?: string;
};

export type ReasoningSplit = {
  answer: string;
  reasoning: string;
  /** The reasoning is still open, whether or not the message streams. */
  isReasoningStreaming: boolean;
};

const ANALYSIS_MARKER = '<|channel|>analysis<|message|>';
const FINAL_MARKER = '<|start|>assistant<|channel|>final<|message|>';
const INTERRUPTION_NOTE = '*[Generation was interrupted]*';
const PREVIEW_LENGTH = 80;

const REASONING_SIGN = /<(?:think|thought|redacted_thinking|\|channel\|>analysis)/i;
// Also matches a tag cut off by the end of the text, so that a text full of those is read only once.
const OPENING_TAG = /<(?:think|thought|redacted_thinking)(?:\s[^>]*)?(?:>|$)/gi;
const CLOSING_TAG = /<\/(?:think|thought|redacted_thinking)>/gi;
const LOOSE_CLOSING_TAG = /<\/(?:think|thought|redacted_thinking)\s*>/gi;

function hasReasoningSigns(text: string): boolean {
  return REASONING_SIGN.test(text);
}

function findOpenTag(text: string): RegExpExecArray | undefined {
  const { unclosed } = findSpans(text, OPENING_TAG, LOOSE_CLOSING_TAG);
  return unclosed?.[0].endsWith('>') ? unclosed : undefined;
}

function findOpenChannel(text: string): number | undefined {
  const analysis = text.indexOf(ANALYSIS_MARKER);
  return analysis !== -1 && !text.includes(FINAL_MARKER, analysis) ? analysis : undefined;
}

function joinParagraphs(texts: string[]): string {
  return texts
    .map((text) => text.trim())
    .filter(Boolean)
    .join('\n\n');
}

function readChannel(text: string): string {
  const analysis = text.indexOf(ANALYSIS_MARKER);
  if (analysis === -1) return '';
  const start = analysis + ANALYSIS_MARKER.length;
  const final = text.indexOf(FINAL_MARKER);
  return text.slice(start, final >= start ? final : undefined).trim();
}

function readClosedBlocks(text: string): string {
  return joinParagraphs(findSpans(text, OPENING_TAG, CLOSING_TAG).spans.map((block) => block.body));
}

function readOpenTag(text: string): string {
  const tag = findOpenTag(text);
  return tag ? text.slice(matchEnd(tag)).replace(INTERRUPTION_NOTE, '').trim() : '';
}

export function extractReasoningFromMessageContent(text?: string | null): string {
  if (!text) return '';
  return readChannel(text) || readClosedBlocks(text) || readOpenTag(text);
}

/** Removes closed reasoning only: an opening tag without a closing one stays. */
export function stripReasoningFromContent(text: string): string;
export function stripReasoningFromContent(text?: string | null): string | null | undefined;
export function stripReasoningFromContent(text?: string | null): string | null | undefined {
  if (!text) return text;
  const analysis = text.indexOf(ANALYSIS_MARKER);
  const final = analysis === -1 ? -1 : text.indexOf(FINAL_MARKER, analysis);
  const withoutChannel = final === -1 ? text : text.slice(0, analysis) + text.slice(final + FINAL_MARKER.length);
  return removeSpans(withoutChannel, OPENING_TAG, CLOSING_TAG).trim();
}

/** Everything from reasoning that never closes is kept out of the answer. */
export function splitAssistantReasoning(text?: SealedText | null): ReasoningSplit {
  if (!text || !hasReasoningSigns(text)) return { answer: text ?? '', reasoning: '', isReasoningStreaming: false };

  const cut = Math.min(findOpenTag(text)?.index ?? text.length, findOpenChannel(text) ?? text.length);
  const closedPart = text.slice(0, cut);
  return {
    answer: stripReasoningFromContent(closedPart),
    reasoning: joinParagraphs([closedPart, text.slice(cut)].map(extractReasoningFromMessageContent)),
    isReasoningStreaming: cut < text.length,
  };
}

/** A trace without text counts as absent. */
export function isReasoningTrace(value: unknown): value is ReasoningTrace {
  return isRecord(value) && typeof value.text === 'string' && value.text !== '';
}

export function resolveReasoningTrace(message: { content?: string | null; metadata?: unknown }): ReasoningTrace | null {
  const stored = isRecord(message.metadata) ? message.metadata.reasoningTrace : undefined;
  if (isReasoningTrace(stored)) return stored;
  const text = extractReasoningFromMessageContent(message.content);
  return text ? { text, source: 'inline' } : null;
}

export function reasoningTracePreviewLine(text: string): string {
  const line = text.split('\n').find((candidate) => candidate.trim()) ?? '';
  return line.length > PREVIEW_LENGTH ? `${line.slice(0, PREVIEW_LENGTH)}…` : line;
}
