import type { QueryClient } from '@tanstack/react-query';
import { createMediaRun } from '@/api/media/runs';
import { queryKeys } from '@/api/queryKeys';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { createRetryParamsStore } from '@/core/media/runs/createRetryParamsStore';
import { extractRunId } from '@/core/media/runs/runAnswers';
import type { UnknownRecord } from '@/core/values/narrow';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';
import { noteWork, useIsUnderWay } from '@/ui/workUnderWay';

export const retryParamsStore = createRetryParamsStore();

const STARTED_MS = 4000;

const startedId = (button: string) => `started.${button}`;

/** True for a few seconds after the button has started a run, whose card may be out of view or on another screen. */
export const useHasStarted = (button: string) => useIsUnderWay(startedId(button));

/** Starts a run, keeps its body for a retry and returns its id. `button` names what `useHasStarted` asks about. */
export async function startRun(
  cache: QueryClient,
  type: MediaRunType,
  body: UnknownRecord,
  button: string,
): Promise<string | undefined> {
  // The run may have been started although the answer got lost.
  const creating = createMediaRun(type, body).finally(
    () => void cache.invalidateQueries({ queryKey: queryKeys.mediaRuns }),
  );
  const id = extractRunId(await creating);
  if (id) retryParamsStore.remember(type, id, body);
  announcer.announce(translate('common.mediaStudio.runs.started'));
  setTimeout(noteWork(startedId(button)), STARTED_MS);
  return id;
}
