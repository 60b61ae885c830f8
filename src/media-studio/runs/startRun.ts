import type { QueryClient } from '@tanstack/react-query';
import { createMediaRun } from '@/api/media/runs';
import { queryKeys } from '@/api/queryKeys';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { createRetryParamsStore } from '@/core/media/runs/createRetryParamsStore';
import { extractRunId } from '@/core/media/runs/runAnswers';
import type { UnknownRecord } from '@/core/values/narrow';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';

export const retryParamsStore = createRetryParamsStore();

/** Starts a run, keeps its body for a retry and returns its id. */
export async function startRun(
  cache: QueryClient,
  type: MediaRunType,
  body: UnknownRecord,
): Promise<string | undefined> {
  const id = extractRunId(await createMediaRun(type, body));
  if (id) retryParamsStore.remember(type, id, body);
  void cache.invalidateQueries({ queryKey: queryKeys.mediaRuns });
  announcer.announce(translate('common.mediaStudio.runs.started'));
  return id;
}
