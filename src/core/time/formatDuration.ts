import { MINUTE_MS, SECOND_MS } from './units';

/** A duration as the statistics show it: "250ms", "1.5s", "1m 15s". */
export function formatDuration(ms: number): string {
  if (ms < SECOND_MS) return `${ms}ms`;
  if (ms < MINUTE_MS) return `${(ms / SECOND_MS).toFixed(1)}s`;
  return `${Math.floor(ms / MINUTE_MS)}m ${Math.floor((ms % MINUTE_MS) / SECOND_MS)}s`;
}
