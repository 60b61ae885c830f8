import { describe, expect, it } from 'vitest';
import {
  beginRetry,
  createOfflineBannerState,
  isNetworkFailure,
  recordFailure,
  recordSuccess,
  retryFailed,
} from './offlineBannerState';

describe('isNetworkFailure', () => {
  it.each<[unknown, boolean]>([
    [new TypeError('Load failed'), true],
    [new Error('connect econnrefused 127.0.0.1'), true],
    [new Error('fetch failed: The Internet connection appears to be offline.'), true],
    [{ message: 'Unable to resolve host "portal"' }, true],
    [Object.assign(new TypeError('Failed to fetch'), { status: 502 }), false],
    [{ name: 'AbortError', message: 'socket closed' }, false],
    [new Error('Unexpected token'), false],
    ['network error', false],
    [null, false],
  ])('%o counts: %s', (error, counts) => {
    expect(isNetworkFailure(error)).toBe(counts);
  });
});

describe('the banner state', () => {
  const clean = createOfflineBannerState();

  it('stays the same record when nothing changes', () => {
    const probing = beginRetry(recordFailure(recordFailure(clean)));
    expect(probing).toEqual({ consecutiveFailures: 2, offline: true, retrying: true });
    expect(beginRetry(probing)).toBe(probing);
    expect(beginRetry(clean)).toBe(clean);
    expect(recordSuccess(clean)).toBe(clean);
  });

  it('counts a probe that fails after a success, without going offline by it', () => {
    expect(retryFailed(retryFailed(clean)).offline).toBe(false);
    expect(recordFailure(retryFailed(clean)).offline).toBe(true);
  });
});
