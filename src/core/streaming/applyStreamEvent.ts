import { asRecord, asText, type EveryField, type UnknownRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import {
  isLiveStatus,
  isTerminalStatus,
  readStreamingStatus,
  streamingStatusText,
  validRevision,
} from './streamingStatus';
import type { StreamingStatus, StreamState } from './types';

/** In stored settings, this value means "no conversation". */
export const NIL_CONVERSATION_ID = '00000000-0000-0000-0000-000000000000';

export type StreamEventResult = {
  state: StreamState | null;
  /** The stream's revision after the event, also when the event doesn't change the state. */
  streamRevision: number;
  terminal: boolean;
  authError: boolean;
  skipStateUpdate: boolean;
};

export function createInitialStreamState(): StreamState {
  return { status: 'thinking', currentText: '', streamRevision: 0 };
}

export function readAssistantTurnRevision(record: { assistantTurnRevision?: unknown }, fallback: number): number {
  return validRevision(record.assistantTurnRevision) ?? fallback;
}

/** Pieces can run ahead of a slightly older snapshot, and a closing snapshot may come without text. */
function mergeTextKeepingAhead(shown: string, snapshot: string): string {
  return shown.startsWith(snapshot) ? shown : snapshot;
}

export function mergeStreamingSnapshotText(
  state: StreamState,
  snapshotText: string,
  turnRevision: number,
  status: string,
): string {
  const isNewTurn = turnRevision > (state.assistantTurnRevision ?? 0);
  const hasRestarted = snapshotText === '' && isLiveStatus(status);
  return isNewTurn || hasRestarted ? snapshotText : mergeTextKeepingAhead(state.currentText, snapshotText);
}

function unchanged(state: StreamState | null, revision?: number): StreamEventResult {
  const streamRevision = revision ?? state?.streamRevision ?? 0;
  return { state, streamRevision, terminal: false, authError: false, skipStateUpdate: true };
}

function changed(state: StreamState, terminal: boolean): StreamEventResult {
  return { state, streamRevision: state.streamRevision, terminal, authError: false, skipStateUpdate: false };
}

function applyTextDelta(state: StreamState | null, data: string): StreamEventResult {
  const delta = data.startsWith('{') ? asRecord(parseJson(data)) : { text: data };
  const piece = asText(delta?.text);
  const revision = validRevision(delta?.streamRevision);
  if (!piece) return unchanged(state, revision);

  const before = state ?? createInitialStreamState();
  const after = {
    ...before,
    currentText: before.currentText + piece,
    status: before.status === 'thinking' ? 'streaming' : before.status,
    streamRevision: revision ?? before.streamRevision,
  };
  return changed(after, false);
}

function applyStatusSnapshot(state: StreamState | null, snapshot: StreamingStatus): StreamEventResult {
  const before = state ?? createInitialStreamState();
  const status = snapshot.status ?? before.status;
  const assistantTurnRevision = readAssistantTurnRevision(snapshot, before.assistantTurnRevision ?? 0);
  const after: EveryField<StreamState> = {
    status,
    assistantTurnRevision,
    currentText: mergeStreamingSnapshotText(before, streamingStatusText(snapshot), assistantTurnRevision, status),
    streamRevision: Math.max(before.streamRevision, snapshot.streamRevision ?? 0),
    conversationId: snapshot.conversationId ?? before.conversationId,
    streamingSessionId: snapshot.streamingSessionId ?? before.streamingSessionId,
    error: snapshot.error ?? before.error,
    groundingPhase: snapshot.groundingPhase ?? before.groundingPhase,
    groundingProgress: snapshot.groundingProgress ?? before.groundingProgress,
  };
  return changed(after, isTerminalStatus(status));
}

/** An array is accepted too, and treated as an empty record. */
function parseStatus(data: string): StreamingStatus | undefined {
  const value = parseJson(data);
  return typeof value === 'object' && value !== null ? readStreamingStatus(value as UnknownRecord) : undefined;
}

/** One step of the fold. `data` is the event's raw text; `state` is null at the start of a connection. */
export function applyStreamEvent(
  state: StreamState | null,
  eventType: string | null | undefined,
  data: string,
): StreamEventResult {
  const type = eventType || 'message';
  if (type === 'auth-error') return { ...unchanged(state), terminal: true, authError: true };
  if (type === 'text-delta') return applyTextDelta(state, data);
  if (type !== 'snapshot' && type !== 'state-update' && type !== 'message') return unchanged(state);

  const status = parseStatus(data);
  if (!status) return unchanged(state);
  if (type === 'snapshot' && status.live === false) return unchanged(state, status.streamRevision);
  return applyStatusSnapshot(state, status);
}
