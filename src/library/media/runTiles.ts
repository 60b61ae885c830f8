import { isActiveMediaRunStatus, isRunStillInProgress, isTerminalMediaRunStatus } from '@/core/media/runs/mediaRun';
import type { UnknownRecord } from '@/core/values/narrow';

/** A run may name its output before its status says that it is done. */
export function runHasDeliverableOutput(run: UnknownRecord): boolean {
  return isTerminalMediaRunStatus(run.status) ? run.status === 'completed' : !isRunStillInProgress(run);
}

/** A run has a tile of its own in a library until its output takes that place. */
export function shouldShowLibraryInProgressTile(run: UnknownRecord): boolean {
  return isActiveMediaRunStatus(run.status)
    ? isRunStillInProgress(run)
    : run.status === 'failed' || run.status === 'cancelled';
}
