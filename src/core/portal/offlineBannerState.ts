import { asText, isRecord } from '@/core/values/narrow';

export interface OfflineBannerState {
  /** Failed requests and probes since the last answer. */
  consecutiveFailures: number;
  offline: boolean;
  /** A probe runs. Never set while `offline` is clear. */
  retrying: boolean;
}

export const OFFLINE_FAILURE_THRESHOLD = 2;
export const OFFLINE_AUTO_RETRY_INTERVAL_MS = 8000;

// On a phone every failed send is a plain `Error`: "fetch failed: " and the system's words, in the user's language.
const NETWORK_FAILURE_PHRASES =
  /fetch failed|network request failed|failed to fetch|network error|unable to resolve host|socket|ECONNREFUSED|ETIMEDOUT|ENOTFOUND/i;

export function createOfflineBannerState(): OfflineBannerState {
  return { consecutiveFailures: 0, offline: false, retrying: false };
}

/** An error with an HTTP status proves that the portal was reached. */
export function isNetworkFailure(error: unknown): boolean {
  if (!isRecord(error) || typeof error.status === 'number' || error.name === 'AbortError') return false;
  return error.name === 'TypeError' || NETWORK_FAILURE_PHRASES.test(asText(error.message) ?? '');
}

export function recordFailure(state: OfflineBannerState): OfflineBannerState {
  const consecutiveFailures = state.consecutiveFailures + 1;
  const offline = state.offline || consecutiveFailures >= OFFLINE_FAILURE_THRESHOLD;
  return { consecutiveFailures, offline, retrying: false };
}

/** Runs for every answered request, so a clean state comes back as it is and nothing re-renders. */
export function recordSuccess(state: OfflineBannerState): OfflineBannerState {
  const isClean = state.consecutiveFailures === 0 && !state.offline && !state.retrying;
  return isClean ? state : createOfflineBannerState();
}

export function beginRetry(state: OfflineBannerState): OfflineBannerState {
  return state.offline && !state.retrying ? { ...state, retrying: true } : state;
}

export function retryFailed(state: OfflineBannerState): OfflineBannerState {
  return { ...state, retrying: false, consecutiveFailures: state.consecutiveFailures + 1 };
}

export function shouldAutoRetry(state: OfflineBannerState, now: number, lastProbeAt: number | null): boolean {
  if (!state.offline || state.retrying) return false;
  return lastProbeAt === null || now - lastProbeAt >= OFFLINE_AUTO_RETRY_INTERVAL_MS;
}
