import type { UnknownRecord } from '@/core/values/narrow';

export type StreamEvent = {
  type: string;
  /** The parsed value when the data is JSON, else the text. */
  data: unknown;
  rawData: string;
  /** Whether a JSON event was put together from pieces. Not set on a text event. */
  chunked?: boolean;
};

export type StreamProblem = {
  reason:
    | 'json-parse'
    | 'invalid-payload'
    | 'invalid-fields'
    | 'checksum'
    | 'total-mismatch'
    | 'expired'
    | 'chunk-parse'
    | 'buffer-trim'
    | 'incomplete-timeout';
  type?: string;
  data?: string;
  rawData?: string;
};

/** What the server says about a turn, in events and at the status endpoint. */
export type StreamingStatus = {
  status?: string;
  currentText?: string;
  /** An older name of `currentText`. */
  currentAssistantMessage?: string;
  streamRevision?: number;
  assistantTurnRevision?: number;
  conversationId?: string;
  streamingSessionId?: string;
  error?: string;
  errorCode?: string;
  groundingPhase?: string;
  groundingProgress?: UnknownRecord;
  /** False marks a snapshot that must not be applied. */
  live?: boolean;
  modelResponses?: UnknownRecord;
  triggeringUserNodeId?: string;
};

/** The state built up from one connection's events. */
export type StreamState = Pick<
  StreamingStatus,
  'assistantTurnRevision' | 'conversationId' | 'streamingSessionId' | 'error' | 'groundingPhase' | 'groundingProgress'
> & {
  status: string;
  currentText: string;
  streamRevision: number;
};
