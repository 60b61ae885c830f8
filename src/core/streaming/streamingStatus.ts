import { asRecord, asText, finiteNumber, type EveryField, type UnknownRecord } from '@/core/values/narrow';
import type { StreamingStatus } from './types';

export const isLiveStatus = (status: string | null | undefined) =>
  status === 'thinking' || status === 'streaming' || status === 'retrieving_file';

export const isTerminalStatus = (status: string | null | undefined) => status === 'completed' || status === 'error';

export function validRevision(value: unknown): number | undefined {
  const revision = finiteNumber(value);
  return revision !== undefined && revision >= 0 ? revision : undefined;
}

/** A field of the wrong type counts as absent. */
export function readStreamingStatus(record: UnknownRecord): EveryField<StreamingStatus> {
  return {
    status: asText(record.status),
    currentText: asText(record.currentText),
    currentAssistantMessage: asText(record.currentAssistantMessage),
    streamRevision: validRevision(record.streamRevision),
    assistantTurnRevision: validRevision(record.assistantTurnRevision),
    conversationId: asText(record.conversationId),
    streamingSessionId: asText(record.streamingSessionId),
    error: asText(record.error),
    errorCode: asText(record.errorCode),
    groundingPhase: asText(record.groundingPhase),
    groundingProgress: asRecord(record.groundingProgress),
    live: typeof record.live === 'boolean' ? record.live : undefined,
    modelResponses: asRecord(record.modelResponses),
    triggeringUserNodeId: asText(record.triggeringUserNodeId),
  };
}

export function streamingStatusText(status: StreamingStatus | null | undefined): string {
  return status?.currentText ?? status?.currentAssistantMessage ?? '';
}
