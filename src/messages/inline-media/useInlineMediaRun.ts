import { useEffect, useState } from 'react';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { sessionSignal } from '@/api/session/sessionSignal';
import { isUsableId, mediaRunPath, type InlineMediaRunState } from '@/core/media/inline/mediaRunState';
import { isTerminalMediaRunStatus } from '@/core/media/runs/mediaRun';
import { PLACEHOLDER_RUN_ID, type MediaMarkerType } from '@/core/message-list/mediaMarkers';
import { announceRunEnd } from '@/media/announceRunEnd';
import { followMediaRun } from './followMediaRun';

// The list drops a row that is out of sight. An ended run is kept, so that its card comes back at its full height.
queryClient.setQueryDefaults(queryKeys.endedMediaRuns, { gcTime: Infinity });

const PENDING: InlineMediaRunState = { status: 'pending' };

/** The state of a run that needs no request. */
function knownState(mediaType: MediaMarkerType, runId: string): InlineMediaRunState | undefined {
  if (runId === PLACEHOLDER_RUN_ID) return { status: 'starting' };
  if (!isUsableId(runId)) return { status: 'unavailable' };
  return queryClient.getQueryData(queryKeys.endedMediaRun(mediaType, runId));
}

export function useInlineMediaRun(mediaType: MediaMarkerType, runId: string) {
  const [attempt, setAttempt] = useState(0);
  const series = `${attempt}:${mediaType}:${runId}`;
  const [read, setRead] = useState<{ series: string; state: InlineMediaRunState }>();

  useEffect(() => {
    if (knownState(mediaType, runId)) return undefined;
    const sessionEnded = sessionSignal();
    const following = new AbortController();
    // The end of an old run is no news.
    let wasUnderWay = false;
    function show(state: InlineMediaRunState): void {
      if (sessionEnded.aborted) return following.abort();
      if (isTerminalMediaRunStatus(state.status)) {
        queryClient.setQueryData(queryKeys.endedMediaRun(mediaType, runId), state);
        if (wasUnderWay) announceRunEnd({ type: mediaType, id: runId, status: state.status });
      }
      wasUnderWay ||= state.status !== 'error';
      setRead({ series, state });
    }
    void followMediaRun(mediaRunPath(mediaType, runId), show, following.signal);
    return () => following.abort();
  }, [mediaType, runId, series]);

  const state = (read?.series === series ? read.state : knownState(mediaType, runId)) ?? PENDING;
  return { state, retry: () => setAttempt(attempt + 1) };
}
