/** Bookkeeping for callers that follow several conversations at once. */
import { isLiveStatus, isTerminalStatus } from '@/core/streaming/streamingStatus';

type Ids = ReadonlySet<string>;
type MaybeId = string | null | undefined;

export function updateStreamingConversationIds(ids: Ids | null | undefined, id: MaybeId, streaming: boolean): Ids {
  const next = new Set(ids);
  if (id && streaming) next.add(id);
  else if (id) next.delete(id);
  return next;
}

export function getStreamingConversationIdsAfterFailedSend(ids: Ids, id: MaybeId): Ids {
  return id ? updateStreamingConversationIds(ids, id, false) : ids;
}

export function rekeyStreamingConversationIds(ids: Ids | null | undefined, oldId: MaybeId, newId: MaybeId): Ids {
  const next = new Set(ids);
  if (oldId && newId && oldId !== newId && next.delete(oldId)) next.add(newId);
  return next;
}

/** True when the turn has ended for which Auto's choice was pinned. */
export function shouldClearPinnedAutoModelOnStreamTransition(
  previousStatus: string | null | undefined,
  nextStatus: string | null | undefined,
  pinned: unknown,
): boolean {
  const next = nextStatus ?? 'idle';
  return Boolean(pinned) && isLiveStatus(previousStatus) && (next === 'idle' || isTerminalStatus(next));
}

export type StreamingEntry = {
  conversationId: string;
  isStreaming: boolean;
  startedAt: number;
  lastUpdateAt: number;
  currentText: string;
  messageIndex?: number;
};

export type StreamingAction =
  | { type: 'START'; conversationId: string; nowMs: number; messageIndex?: number }
  | { type: 'UPDATE'; conversationId: string; update: Partial<StreamingEntry>; nowMs: number }
  | { type: 'STOP'; conversationId: string }
  | { type: 'CLEAR_ALL' };

export function streamingStateReducer(
  entries: ReadonlyMap<string, StreamingEntry>,
  action: StreamingAction,
): Map<string, StreamingEntry> {
  if (action.type === 'CLEAR_ALL') return new Map();
  const next = new Map(entries);
  const { conversationId } = action;
  const entry = entries.get(conversationId);

  if (action.type === 'START') {
    const { nowMs, messageIndex } = action;
    const times = { startedAt: nowMs, lastUpdateAt: nowMs };
    next.set(conversationId, { conversationId, isStreaming: true, currentText: '', messageIndex, ...times });
  } else if (action.type === 'STOP') {
    next.delete(conversationId);
  } else if (entry) {
    next.set(conversationId, { ...entry, ...action.update, lastUpdateAt: action.nowMs });
  }
  return next;
}

export function getStreamingDurationSeconds(entry: StreamingEntry | null | undefined, now = Date.now()): number {
  return entry ? Math.floor((now - entry.startedAt) / 1000) : 0;
}
