import { afterEach, expect, it, vi } from 'vitest';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { fetchGroundingSources, getCachedGroundingSources } from './groundingSources';

afterEach(() => void vi.useRealTimers());

it('remembers the sources that can be chosen for half an hour', async () => {
  const news = { id: 'news', name: 'News' };
  stubEndpoints({ 'GET /api/grounding/sources': () => [news, { id: 'perplexity_sonar_pro', name: 'Pro' }] });
  vi.setSystemTime(0);
  expect(await fetchGroundingSources()).toEqual([news]);

  vi.setSystemTime(29 * 60_000);
  expect(await getCachedGroundingSources()).toEqual([news]);
  vi.setSystemTime(30 * 60_000);
  expect(await getCachedGroundingSources()).toBeNull();
});

it('falls back to the default sources without remembering them', async () => {
  stubEndpoints({ 'GET /api/grounding/sources': () => ({}) });
  expect(await fetchGroundingSources()).toContainEqual({ id: 'google_search', name: 'google_search' });
  expect(await getCachedGroundingSources()).toBeNull();
});
