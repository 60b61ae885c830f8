export const DEFAULT_INITIAL_RECONNECT_DELAY_MS = 1000;
export const DEFAULT_MAX_RECONNECT_DELAY_MS = 8000;
export const DEFAULT_MAX_RECONNECT_ATTEMPTS = 3;
export const DEFAULT_MAX_ABNORMAL_CLOSURES = 3;
export const DEFAULT_MAX_CONSECUTIVE_NOT_FOUND = 30;

export const STREAM_NOT_FOUND = 'STREAM_NOT_FOUND';

export function computeReconnectBackoffDelayMs(
  attempt: number,
  { initialDelayMs = DEFAULT_INITIAL_RECONNECT_DELAY_MS, maxDelayMs = DEFAULT_MAX_RECONNECT_DELAY_MS } = {},
): number {
  return Math.min(initialDelayMs * 2 ** (Math.max(attempt, 1) - 1), maxDelayMs);
}

export const hasReachedRetryLimit = (count: number, limit: number) => count >= limit;

export type SseCloseDecision =
  | { action: 'complete_reset' | 'ignore' | 'fallback' }
  | { action: 'reconnect'; newAbnormalCount: number };

export function decideSseClose(close: {
  completed: boolean;
  aborted: boolean;
  useFallback: boolean;
  enabled: boolean;
  consecutiveAbnormalClosures: number;
  maxAbnormalClosures: number;
}): SseCloseDecision {
  if (close.completed) return { action: 'complete_reset' };
  if (close.aborted || !close.enabled || close.useFallback) return { action: 'ignore' };
  const newAbnormalCount = close.consecutiveAbnormalClosures + 1;
  if (hasReachedRetryLimit(newAbnormalCount, close.maxAbnormalClosures)) return { action: 'fallback' };
  return { action: 'reconnect', newAbnormalCount };
}

/** Such a text only says that the server has forgotten the turn, which is nothing to show. */
export function isStaleStreamingStateNotFoundError(error: unknown): boolean {
  if (typeof error !== 'string') return false;
  return error === STREAM_NOT_FOUND || (/stream(ing)?\s+state\s+not\s+found/i.test(error) && error.includes('404'));
}
