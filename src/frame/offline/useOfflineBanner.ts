import { useEffect, useState } from 'react';
import { createStore, useStore } from 'zustand';
import { getBaseUrl } from '@/api/client/baseUrl';
import { addNetworkStatusListener, reportPortalReachable, type NetworkStatusEvent } from '@/api/client/networkStatus';
import { TimeoutError } from '@/api/client/TimeoutError';
import { refetchFailedQueries } from '@/api/queryClient';
import {
  beginRetry,
  createOfflineBannerState,
  isNetworkFailure,
  OFFLINE_AUTO_RETRY_INTERVAL_MS,
  recordFailure,
  recordSuccess,
  retryFailed,
  shouldAutoRetry,
} from '@/core/portal/offlineBannerState';
import { appState } from '@/platform/appState/appState';
import { authProxy } from '@/platform/authProxy/authProxy';
import { withTimeLimit } from '@/platform/wait';

const CHECK_INTERVAL_MS = Math.min(OFFLINE_AUTO_RETRY_INTERVAL_MS, 4000);
const PROBE_TIME_LIMIT_MS = 8000;

/** Goes past the portal client: no token, no refresh, no failure event. Any status counts as an answer. */
async function isPortalReachable(): Promise<boolean> {
  try {
    const address = `${await getBaseUrl()}/api/config/public`;
    await withTimeLimit(PROBE_TIME_LIMIT_MS, (signal) => fetch(address, { signal }));
    reportPortalReachable();
    return true;
  } catch {
    return false;
  }
}

// The state lives outside React, so that triggers that come together see each other and start one probe.
function createConnectionWatch() {
  const store = createStore(createOfflineBannerState);
  let lastProbeAt: number | null = null;
  store.subscribe(({ offline }, before) => {
    if (before.offline && !offline) refetchFailedQueries();
  });

  const retry = async () => {
    const before = store.getState();
    store.setState(beginRetry);
    if (store.getState() === before) return;
    lastProbeAt = performance.now();
    store.setState((await isPortalReachable()) ? recordSuccess : retryFailed);
  };

  const retryIfDue = () => {
    if (shouldAutoRetry(store.getState(), performance.now(), lastProbeAt)) void retry();
  };

  const requestFailed = async (error: unknown) => {
    // A request also runs out of time where only its service is slow, and not the line.
    const isLost = error instanceof TimeoutError ? !(await isPortalReachable()) : isNetworkFailure(error);
    if (isLost) store.setState(recordFailure);
  };

  const requestEnded = (event: NetworkStatusEvent) => {
    if (event.type === 'success') store.setState(recordSuccess);
    else void requestFailed(event.error);
  };

  return { store, retry, retryIfDue, requestEnded };
}

export function useOfflineBanner() {
  const [{ store, retry, retryIfDue, requestEnded }] = useState(createConnectionWatch);
  const { offline, retrying } = useStore(store);

  useEffect(() => addNetworkStatusListener(requestEnded), [requestEnded]);

  useEffect(
    () =>
      appState.subscribe((status) => {
        if (status === 'active') void retry();
      }),
    [retry],
  );

  // The checks begin anew after each probe. On one steady beat, every second check falls on the very millisecond
  // at which a probe is due, and one that comes a hair early leaves the banner up for a whole beat more.
  useEffect(() => {
    if (!offline || retrying) return undefined;
    const timer = setInterval(retryIfDue, CHECK_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [offline, retrying, retryIfDue]);

  return { offline, retrying, retry: () => void retry().then(() => authProxy.reloadIfSignedOut()) };
}
