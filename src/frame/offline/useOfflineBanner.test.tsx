import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { apiRequest } from '@/api/client/apiRequest';
import { trackedFetch } from '@/api/client/networkStatus';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { useOfflineBanner } from './useOfflineBanner';

let network: 'down' | 'silent' | 'answers503' | 'slowService';
let probes: RequestInit[];

beforeEach(() => {
  vi.useFakeTimers();
  network = 'down';
  probes = [];
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => {
    const isProbe = url.endsWith('/api/config/public');
    if (isProbe) probes.push(init);
    if (network === 'answers503' || (network === 'slowService' && isProbe))
      return Promise.resolve(new Response('', { status: 503 }));
    if (network === 'down') return Promise.reject(new TypeError('Failed to fetch'));
    return new Promise((_, reject) => init.signal?.addEventListener('abort', () => reject(init.signal?.reason)));
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const request = () => act(() => trackedFetch('/api/models', {}).catch(() => undefined));
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

async function goOffline() {
  const { result } = renderHook(useOfflineBanner);
  await request();
  await request();
  return result;
}

describe('useOfflineBanner', () => {
  it('shows after two failures in a row, where any answer breaks the row', async () => {
    const { result } = renderHook(useOfflineBanner);
    for (network of ['down', 'answers503', 'down'] as const) await request();
    expect(result.current.offline).toBe(false);
    await request();
    expect(result.current.offline).toBe(true);
  });

  it.each([
    ['silent', true],
    ['slowService', false],
  ] as const)('after two requests without an answer in time (%s), it shows: %s', async (kind, isShown) => {
    const { result } = renderHook(useOfflineBanner);
    network = kind;
    void Promise.allSettled(['/a', '/b'].map((path) => apiRequest(path, { skipAuth: true })));
    await pass(38_000);
    expect(result.current.offline).toBe(isShown);
  });

  it('probes after 4 s and then every 8 s, without headers, until anything answers', async () => {
    const banner = await goOffline();
    await pass(11_999);
    expect(probes).toHaveLength(1);
    network = 'answers503';
    await pass(1);
    expect(banner.current.offline).toBe(false);
    await pass(60_000);
    expect(probes.map(({ headers }) => headers)).toEqual([undefined, undefined]);
  });

  it('probes at once in the foreground, one at a time, and gives a silent probe up after 8 s', async () => {
    const banner = await goOffline();
    network = 'silent';
    await pass(1000);
    act(() => {
      fakeAppState.change('active');
      fakeAppState.change('active');
    });
    await pass(7999);
    expect([probes.length, banner.current.retrying]).toEqual([1, true]);
    await pass(1);
    expect(banner.current).toMatchObject({ offline: true, retrying: false });
  });
});
