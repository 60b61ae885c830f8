import { isRecord } from '@/core/values/narrow';
import type { Piece } from './pieces';

export type ReasoningTrace = {
  text: string;
  startedAt?: number;
  durationMs?: number;
  /** "inline" when the trace was read from the message text and not stored beside it. */
  source?: string;
};

const INTERRUPTION_NOTE = '*[Generation was interrupted]*';

export function joinThoughts(pieces: readonly Piece[]): string {
  return pieces
    .flatMap(({ kind, body }) => (kind === 'thought' ? body.replace(INTERRUPTION_NOTE, '').trim() : []))
    .filter(Boolean)
    .join('\n\n');
}

/** The reasoning is still open, whether or not the answer grows. */
export const endsInThought = (pieces: readonly Piece[]) => {
  const last = pieces.at(-1);
  return last?.kind === 'thought' && last.isOpen;
};

/** A trace without text counts as absent. */
export function isReasoningTrace(value: unknown): value is ReasoningTrace {
  return isRecord(value) && typeof value.text === 'string' && value.text !== '';
}
