import { expect, onTestFinished, test, vi } from 'vitest';
import { apiRequest } from '@/api/client/apiRequest';
import { queryClient } from '@/api/queryClient';
import { forceLogout } from '@/api/session/forceLogout';
import { fetchSettings } from '@/api/settings/settingsEndpoint';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { signedInPortal } from '@/testing/signedInPortal';
import { deleteAccount } from './accountDeletion';
import { performSignOut } from './endSession';

const TEXT_KEY = 'mobile.chatinput.draft.c1';

const lost = () => Promise.reject(new TypeError('Failed to fetch'));
const refused = () => Response.json({ error: 'The verification token is not valid' }, { status: 400 });

test.each([
  { answer: lost, next: 'nothing', isKept: false },
  { answer: lost, next: 'a request that succeeds', isKept: true },
  { answer: lost, next: "the user's own sign-out", isKept: true },
  { answer: refused, next: 'nothing', isKept: true },
])('a deletion with the answer $answer, $next, a refused session: texts kept $isKept', async (scene) => {
  await signedInPortal();
  fakeKeyValueStore.entries.set(TEXT_KEY, 'private');
  const { fetch } = globalThis;
  onTestFinished(() => void vi.unstubAllGlobals());
  vi.stubGlobal('fetch', (url: string, init: RequestInit) =>
    url.endsWith('/execute') ? scene.answer() : fetch(url, init),
  );
  await expect(deleteAccount({})).rejects.toThrow();
  // This one is answered whoever asks, and proves nothing.
  await apiRequest('/api/config/public');

  if (scene.next === 'a request that succeeds') await fetchSettings();
  if (scene.next === "the user's own sign-out") await performSignOut(queryClient);
  await forceLogout();
  await new Promise(setImmediate);
  expect(fakeKeyValueStore.entries.has(TEXT_KEY)).toBe(scene.isKept);
});
