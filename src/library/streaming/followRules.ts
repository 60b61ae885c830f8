import type { StreamState } from '@/core/streaming/types';

export function streamStateToDisplayText(state: StreamState | null | undefined): string {
  return state?.currentText ?? '';
}

export const DEFAULT_MAX_ADAPTIVE_POLL_INTERVAL_MS = 3000;

const MAX_POLL_SLOWDOWN = 6;

export function getAdaptivePollInterval(
  baseMs: number,
  factor: number,
  ceilingMs = DEFAULT_MAX_ADAPTIVE_POLL_INTERVAL_MS,
): number {
  return Math.min(baseMs * Math.min(Math.max(factor, 1), MAX_POLL_SLOWDOWN), ceilingMs);
}

export function shouldReloadForNonLiveSnapshot(live: boolean | undefined, alreadyReloaded: boolean): boolean {
  return live === false && !alreadyReloaded;
}
