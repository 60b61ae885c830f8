/**
 * Ours and a peer take turns in one run, so that a busy machine slows both. The fastest round of each counts: what else
 * the machine does only ever adds time, often to one of the two.
 */

const DEFAULT_ROUNDS = 9;

export function percentile(values: number[], share: number): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * share))] ?? Number.NaN;
}

export const fastest = (times: number[]) => Math.min(...times);

function timeOnce(work: () => unknown): number {
  const started = performance.now();
  work();
  return performance.now() - started;
}

/** In milliseconds, after one round to warm up. */
export function measure(work: () => unknown, rounds = DEFAULT_ROUNDS): number {
  work();
  return fastest(Array.from({ length: rounds }, () => timeOnce(work)));
}

export interface Comparison {
  ours: number;
  peer: number;
  ratio: number;
}

export function compare(ours: () => unknown, peer: () => unknown, rounds = DEFAULT_ROUNDS): Comparison {
  ours();
  peer();
  return summarize(Array.from({ length: rounds }, () => [timeOnce(ours), timeOnce(peer)]));
}

/** For pairs of times taken elsewhere, as in a browser. */
export function summarize(pairs: [ours: number, peer: number][]): Comparison {
  return ratioOf(fastest(pairs.map(([ours]) => ours)), fastest(pairs.map(([, peer]) => peer)));
}

export const ratioOf = (ours: number, peer: number): Comparison => ({ ours, peer, ratio: ours / peer });

export const total = (times: number[]) => times.reduce((sum, time) => sum + time, 0);
