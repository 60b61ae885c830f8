import { useEffect, useEffectEvent } from 'react';
import { viewRequests, type ViewRequest } from '@/chat/state/screenState';
import { onNextFrame } from '@/platform/wait';

/** Answers a road's request a frame later, when what the road has changed is drawn. */
export function useViewRequest(wanted: ViewRequest, respond: () => void): void {
  const respondNow = useEffectEvent(respond);
  useEffect(
    () =>
      viewRequests.add((request) => {
        if (request === wanted) onNextFrame(() => respondNow());
      }),
    [wanted],
  );
}
