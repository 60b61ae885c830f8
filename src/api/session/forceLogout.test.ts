import { beforeEach, expect, test } from 'vitest';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';
import { forceLogout, recordForcedLogout, resetAuthLoopBreaker, subscribeSessionEvents } from './forceLogout';
import { saveSession } from './tokenStore';

let reasons: string[];

beforeEach(() => {
  resetAuthLoopBreaker();
  reasons = [];
  return subscribeSessionEvents(({ reason }) => reasons.push(reason));
});

test("forced logouts made together count as one, later ones again, and the portal's address stays", async () => {
  await saveSession({
    instanceDomain: 'acme.example',
    clientId: 'app',
    tokens: { access_token: 'a', refresh_token: 'r' },
  });
  await Promise.all(Array.from({ length: 10 }, forceLogout));
  expect(reasons).toEqual(['sessionExpired']);
  expect([...fakeSecureStore.entries.values()]).toEqual(['acme.example']);

  await forceLogout();
  await forceLogout();
  expect(reasons).toEqual(['sessionExpired', 'sessionExpired', 'authLoop']);
});

test.each([
  [59_999, true],
  [60_000, false],
])('a third logout %i ms after the first is a loop: %s', (time, isLoop) => {
  expect([0, 30_000, time].map((now) => recordForcedLogout(now))).toEqual([false, false, isLoop]);
});

test('a failing store raises no event and does not block the next run', async () => {
  fakeSecureStore.before = () => Promise.reject(new Error('locked'));
  await expect(forceLogout()).rejects.toThrow('locked');
  fakeSecureStore.before = () => undefined;
  await forceLogout();
  expect(reasons).toEqual(['sessionExpired']);
});
