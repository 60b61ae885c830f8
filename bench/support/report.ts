import { availableParallelism, loadavg } from 'node:os';
import type { Comparison } from './measure';

const LABEL_WIDTH = 58;

/**
 * The goal for many chats, notes or pictures beside few. Work that grows with their number would take many times as
 * long; a single frame more is chance.
 */
export const MAX_GROWTH = 2;

export const formatMs = (ms: number) => `${ms.toFixed(ms < 100 ? 2 : 0)} ms`;

/** Other work on the machine shifts even ratios and processor times, so figures from a busy one are marked. */
export function heading(subject: string): void {
  const [load = 0] = loadavg();
  const cores = availableParallelism();
  const warning = load > cores ? ` (BUSY MACHINE, load ${load.toFixed(0)} on ${cores} cores)` : '';
  console.log(`\n${subject}${warning}`);
}

/** A goal that is missed is printed as such and fails nothing: the figures depend on the machine. */
export function reportLine(situation: string, figures: string, goal?: { text: string; met: boolean }): void {
  const verdict = goal ? `   ${goal.met ? '✓' : '✗ MISSED'} ${goal.text}` : '';
  console.log(`  ${situation.padEnd(LABEL_WIDTH)} ${figures}${verdict}`);
}

export function reportTime(situation: string, ms: number, limitMs?: number): void {
  reportLine(situation, formatMs(ms), limitMs ? { text: `under ${limitMs} ms`, met: ms < limitMs } : undefined);
}

export function reportComparison(situation: string, { ours, peer, ratio }: Comparison, maxRatio?: number): void {
  const figures = `ours ${formatMs(ours)}, peer ${formatMs(peer)}, ratio ${ratio.toFixed(2)}`;
  reportLine(situation, figures, maxRatio ? { text: `at most ${maxRatio}`, met: ratio <= maxRatio } : undefined);
}
