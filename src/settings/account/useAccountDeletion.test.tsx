import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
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
const refused = () => jsonAnswer({ error: 'Try again later' }, 500);
const fineOnce = vi.fn(refusedSession).mockImplementationOnce(fine);

const deleted = { execute: refusedSession, others: refusedSession };

test.each([
  { how: 'with a lost answer, then no session', tries: [{ execute: lost, others: refusedSession }], isKept: false },
  { how: 'with a lost answer, then a session', tries: [{ execute: lost, others: fine }], isKept: true },
  { how: 'that the browser repeats', tries: [deleted], isKept: false },
  { how: 'that the user repeats after an outage', tries: [{ execute: lost, others: lost }, deleted], isKept: false },
  { how: 'after a refused one', tries: [{ execute: refused, others: fineOnce }, deleted], isKept: true },
  { how: 'in a session that had ended', before: refusedSession, tries: [deleted], isKept: true },
])('a deletion $how: texts kept $isKept', async ({ before = fine, tries, isKept }) => {
  await saveTokenResponse({ access_token: 'a', refresh_token: 'r', id_token: idTokenWith({ sub: 'ada' }) });
  const coming = tries.values();
  let others: () => Response | Promise<Response> = before;
  scriptPortal(({ path }) => {
    if (path.endsWith('/initiate')) return jsonAnswer({ verificationToken: 'v' });
    if (!path.endsWith('/execute')) return others();
    const answers = coming.next().value!;
    others = answers.others;
    return answers.execute();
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
  for (const _try of tries) {
    const { step } = result.current;
    if (step.name === 'final') act(() => result.current.executing.run(step));
    await waitFor(() => expect(result.current.executing.busy).toBe(false));
  }
  expect(result.current.step.name).toBe(isKept ? 'final' : 'done');
  expect(fakeKeyValueStore.entries.has(TEXT_KEY)).toBe(isKept);
});
