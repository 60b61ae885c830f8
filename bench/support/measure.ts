/** Ours and a peer take turns in one run, so that a busy machine slows both alike and the ratio still holds. */

const DEFAULT_ROUNDS = 9;

export function percentile(values: number[], share: number): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * share))] ?? Number.NaN;
}

export const median = (values: number[]) => percentile(values, 0.5);

function timeOnce(work: () => unknown): number {
  const started = performance.now();
  work();
  return performance.now() - started;
}

/** The median time in milliseconds, after one round to warm up. */
export function measure(work: () => unknown, rounds = DEFAULT_ROUNDS): number {
  work();
  return median(Array.from({ length: rounds }, () => timeOnce(work)));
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
  return {
    ours: median(pairs.map(([ours]) => ours)),
    peer: median(pairs.map(([, peer]) => peer)),
    ratio: median(pairs.map(([ours, peer]) => ours / peer)),
  };
}

export const ratioOf = (ours: number, peer: number): Comparison => ({ ours, peer, ratio: ours / peer });

export const total = (times: number[]) => times.reduce((sum, time) => sum + time, 0);
