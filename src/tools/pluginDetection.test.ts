import { afterEach, expect, it, vi } from 'vitest';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { detectPluginsForMessage, detectPluginsWithReasons } from './pluginDetection';

afterEach(() => void vi.useRealTimers());

it("takes the portal's proposals as they come", async () => {
  const sent = stubEndpoints({
    'POST /api/plugins/detect': () => ({ detectedPlugins: [{ id: 'x' }, { reason: 'r' }] }),
  });

  expect(await detectPluginsWithReasons('  ', ['a'])).toEqual([]);
  expect(await detectPluginsWithReasons(' look up ', ['a'])).toEqual([
    { id: 'x', reason: 'Detected for this message' },
  ]);
  expect(sent.map(({ body }) => body)).toEqual([{ message: 'look up', availablePlugins: ['a'] }]);
});

it.each<[string, () => unknown]>([
  ['refuses', () => new Response(null, { status: 500 })],
  ['is not reached', () => Promise.reject(new TypeError('Network request failed'))],
  ['answers with nothing', () => new Response('')],
  ['answers with no list', () => ({ detectedPlugins: 3 })],
  ['never answers', () => new Promise(() => {})],
])('uses the local rules when the portal %s', async (_name, answer) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const sent = stubEndpoints({ 'POST /api/plugins/detect': answer });

  const detection = detectPluginsForMessage('look up 2+2', ['websearch']);
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  await vi.advanceTimersByTimeAsync(2000);

  expect(await detection).toEqual(['websearch']);
});
