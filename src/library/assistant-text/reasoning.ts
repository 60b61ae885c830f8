import { readPieces } from '@/core/assistant-text/pieces';
import { endsInThought, isReasoningTrace, joinThoughts, type ReasoningTrace } from '@/core/assistant-text/reasoning';
import { isRecord } from '@/core/values/narrow';

export type ReasoningSplit = {
  answer: string;
  reasoning: string;
  /** The reasoning is still open, whether or not the message streams. */
  isReasoningStreaming: boolean;
};

const PREVIEW_LENGTH = 80;

export function extractReasoningFromMessageContent(text?: string | null): string {
  return joinThoughts(readPieces(text ?? ''));
}

/** Removes closed reasoning only: an opening tag without a closing one stays. */
export function stripReasoningFromContent<Text extends string | null | undefined>(text: Text): Text | string {
  if (!text) return text;
  const rest = readPieces(text).flatMap(({ kind, raw, isOpen }) => (kind === 'thought' && !isOpen ? [] : raw));
  return rest.join('').trim();
}

/** Everything from reasoning that never closes is kept out of the answer. */
export function splitAssistantReasoning(text?: string | null): ReasoningSplit {
  const pieces = readPieces(text ?? '');
  const spoken = pieces.filter(({ kind }) => kind !== 'thought');
  const answer = spoken.map(({ raw }) => raw).join('');
  return {
    answer: spoken.length === pieces.length ? answer : answer.trim(),
    reasoning: joinThoughts(pieces),
    isReasoningStreaming: endsInThought(pieces),
  };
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
