import { useQueryClient, type QueryClient } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { cancelMediaRun } from '@/api/media/runs';
import { queryKeys } from '@/api/queryKeys';
import { mediaRunKey, type MediaRun } from '@/core/media/runs/mediaRun';
import { canCancelRun, resolveRunFailureKind } from '@/core/media/runs/runRules';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { useAction } from '@/ui/useAction';
import { noteWork, useIsUnderWay } from '@/ui/workUnderWay';
import { retryParamsStore, startRun } from './startRun';

/**
 * After a retry, no card takes a tap for this long. The new run's card has moved another button under the finger, and
 * whoever taps once more would cancel that run or pay for another one.
 */
export const SETTLING_MS = 3000;
const SETTLING = 'runs.settling';

/** While an action on a run is under way on one screen, the run's cards on all other screens wait for it. */
export const runWorkId = (run: MediaRun) => `run.${mediaRunKey(run)}`;

/** A cancel that failed is no longer an error once the run has ended, as it has if only the answer got lost. */
const errorKey = (run: MediaRun) => `${mediaRunKey(run)} ${canCancelRun(run)}`;

function runFailureText(failure: unknown): string {
  const kind = resolveRunFailureKind(failure);
  if (kind === 'evicted') return translate('common.mediaStudio.runs.evicted');
  if (kind === 'limit') return translate('common.mediaStudio.runs.limitReached');
  return failureText(failure, translate('common.mediaStudio.errors.generic'));
}

async function cancelRun(cache: QueryClient, { type, id }: MediaRun): Promise<void> {
  await cancelMediaRun(type, id);
  void cache.invalidateQueries({ queryKey: queryKeys.mediaRuns });
}

async function retryRun(cache: QueryClient, run: MediaRun): Promise<void> {
  const body = retryParamsStore.get(run.type, run.id);
  if (!body) throw new Error(translate('common.mediaStudio.runs.retryUnavailable'));
  await startRun(cache, run.type, body, runWorkId(run)).finally(() => setTimeout(noteWork(SETTLING), SETTLING_MS));
}

type Act = { run: MediaRun; request: (cache: QueryClient, run: MediaRun) => Promise<void> };

export type RunActions = ReturnType<typeof useRunActions>;

/** Cancels and retries runs, one action at a time, and keeps an error text for each run. */
export function useRunActions() {
  const cache = useQueryClient();
  const [errors, setErrors] = useState<Record<string, string | undefined>>({});
  const { busy, run: act } = useAction(
    async ({ run, request }: Act) => {
      const showError = (error?: string) => setErrors((held) => ({ ...held, [errorKey(run)]: error }));
      showError();
      try {
        await request(cache, run);
      } catch (failure) {
        showError(runFailureText(failure));
        throw failure;
      }
    },
    runFailureText,
    {
      workId: ({ run }) => runWorkId(run),
      whatFailed: ({ request }) => `common.frame.missed.${request === cancelRun ? 'runCancel' : 'runRetry'}`,
    },
  );
  const isSettling = useIsUnderWay(SETTLING);

  // These keep their identity: the cards that get them must not render for each other's progress.
  const actions = useMemo(
    () => ({
      cancel: (run: MediaRun) => act({ run, request: cancelRun }),
      retry: (run: MediaRun) => act({ run, request: retryRun }),
    }),
    [act],
  );

  return {
    ...actions,
    busy: busy || isSettling,
    errorFor: (run: MediaRun) => errors[errorKey(run)] ?? null,
    hasRetryParams: ({ type, id }: MediaRun) => retryParamsStore.get(type, id) !== undefined,
  };
}

/** What a run's card needs of the actions. */
export function runCardProps(run: MediaRun, { busy, cancel, retry, errorFor, hasRetryParams }: RunActions) {
  return {
    run,
    busy,
    hasRetryParams: hasRetryParams(run),
    inlineError: errorFor(run),
    onCancel: cancel,
    onRetry: retry,
  };
}
