import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { saveTokenResponse } from '@/api/session/tokenStore';
import { AuthProvider } from '@/auth/AuthProvider';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { createProviders } from '@/testing/renderWithProviders';
import { idTokenWith, jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { useAccountDeletion } from './useAccountDeletion';

const TEXT_KEY = 'mobile.chatinput.draft.c1';
const lost = () => Promise.reject(new TypeError('Failed to fetch'));
const refusedSession = () => jsonAnswer({ error: 'Unauthorized' }, 401);
const fine = () => jsonAnswer({});

test.each([
  { how: 'with a lost answer, then no session', execute: lost, afterwards: refusedSession, isKept: false },
  { how: 'with a lost answer, then a session', execute: lost, afterwards: fine, isKept: true },
  { how: 'in a session that had ended', execute: refusedSession, afterwards: refusedSession, isKept: true },
])('a deletion $how: texts kept $isKept', async ({ execute, afterwards, isKept }) => {
  await saveTokenResponse({ access_token: 'a', refresh_token: 'r', id_token: idTokenWith({ sub: 'ada' }) });
  scriptPortal(({ path }) => {
    if (path.endsWith('/initiate')) return jsonAnswer({ verificationToken: 'v' });
    return path.endsWith('/execute') ? execute() : afterwards();
  });
  const Providers = createProviders(queryClient);
  const { result } = renderHook(useAccountDeletion, {
    wrapper: ({ children }) => (
      <Providers>
        <AuthProvider>{children}</AuthProvider>
      </Providers>
    ),
  });
  fakeKeyValueStore.entries.set(TEXT_KEY, 'private');

  act(() => result.current.initiating.run('ada@example.org'));
  await waitFor(() => expect(result.current.step.name).toBe('final'));
  const { step } = result.current;
  if (step.name === 'final') act(() => result.current.executing.run(step));
  await waitFor(() => expect(result.current.executing.busy).toBe(false));
  expect(result.current.step.name).toBe(isKept ? 'final' : 'done');
  expect(fakeKeyValueStore.entries.has(TEXT_KEY)).toBe(isKept);
});
