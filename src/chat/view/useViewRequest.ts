import { useEffect, useEffectEvent } from 'react';
import { viewRequests, type ViewRequest } from '@/chat/state/screenState';
import { onNextFrame } from '@/platform/wait';

/** Responds to a flow's request a frame later, when the flow's changes have been rendered. */
export function useViewRequest(wanted: ViewRequest, respond: () => unknown): void {
  const respondNow = useEffectEvent(respond);
  useEffect(
    () =>
      viewRequests.add((request) => {
        if (request === wanted) onNextFrame(() => respondNow());
      }),
    [wanted],
  );
}
