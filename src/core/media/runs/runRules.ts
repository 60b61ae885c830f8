import { firstIdText } from '@/core/media/mediaTypes';
import { withEllipsis } from '@/core/media/withEllipsis';
import { asList, asRecord, asText, finiteNumber } from '@/core/values/narrow';
import { isActiveMediaRunStatus, isTerminalMediaRunStatus, type MediaRun } from './mediaRun';

export type RunFailureKind = 'evicted' | 'limit' | 'generic';

export function resolveRunFailureKind(failure: unknown): RunFailureKind {
  const status = asRecord(failure)?.status;
  if (status === 404) return 'evicted';
  return status === 429 ? 'limit' : 'generic';
}

export const canCancelRun = (run: MediaRun) => isActiveMediaRunStatus(run.status);

export function canRetryRun({ status }: MediaRun, hasRetryParams: boolean): boolean {
  return hasRetryParams && isTerminalMediaRunStatus(status) && status !== 'completed';
}

export function runPromptExcerpt(run: MediaRun, maxLength = 96): string {
  const text = asText(run.prompt) || asText(run.statusMessage) || run.id;
  return withEllipsis(text.replace(/\s+/g, ' ').trim(), maxLength);
}

export function runProgress(run: MediaRun): number | undefined {
  const progress = finiteNumber(run.progress);
  return progress === undefined ? undefined : Math.max(0, Math.min(100, progress));
}

/** The library item that the run made, or the first of them; else "". */
export const runOutputId = (run: MediaRun) => firstIdText(asList(run.imageIds)[0], run.musicId, run.videoId);
