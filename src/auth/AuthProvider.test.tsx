import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { forceLogout } from '@/api/session/forceLogout';
import { onAccountChange, onSessionEnd } from '@/api/session/sessionCleanup';
import { saveTokenResponse, setSecureValue } from '@/api/session/tokenStore';
import { fakeBrowserTabs } from '@/platform/browserTabs/browserTabs.fake';
import { deviceKeyPrefixes, deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { secureKeys } from '@/platform/secureStore/secureKeys';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';
import { fakeWebAuthSession } from '@/platform/webAuthSession/webAuthSession.fake';
import { useAppStore } from '@/state/useAppStore';
import { idTokenWith, jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { AuthProvider } from './AuthProvider';
import { useAuth } from './useAuth';

/** One entry of each kind that the app keeps on a device, but for the fingerprint, which a sign-in writes. */
const ENTRIES = [
  ...Object.values(deviceKeys).filter((key) => key !== deviceKeys.accountFingerprint),
  ...Object.values(deviceKeyPrefixes).map((prefix) => `${prefix}1`),
];
const ENTRIES_OF_AN_ACCOUNT = [
  'brimora.mobile.lastConversationId',
  'brimora.mobile.lastConversationDraft',
  'mobile.parkedDraft.newChat',
  'mobile.unsavedPreviewMode',
  'mobile.unsavedToolAccess',
  'mobile.mediaPrivacyMode',
  'mobile.chatinput.draft.1',
  'mobile.chatinput.origin.1',
  'mobile.pickedModel.1',
  'mobile.chosenPlugins.1',
  'mobile.unsentMessage.1',
  'mobile.noteEdits.1',
  'mobile.ticketForm.1',
  'mobile.primingEdit.1',
  'mobile.songForm.1',
  'mobile.askedQuestion.1',
];
const locked = () => Promise.reject(new Error('Store is locked'));

async function startApp() {
  const { result: auth } = renderHook(useAuth, {
    wrapper: ({ children }) => (
      <QueryClientProvider client={queryClient}>
        <AuthProvider>{children}</AuthProvider>
      </QueryClientProvider>
    ),
  });
  await waitFor(() => expect(auth.current.isLoading).toBe(false));

  async function signInAs(claims: object) {
    scriptPortal(() => jsonAnswer({ access_token: 'a', refresh_token: 'r', id_token: idTokenWith(claims) }));
    await act(() => auth.current.signInWithPassword({ email: 'e', password: 'p' }));
  }
  return { auth, signInAs };
}

test('a store that fails at the start leaves the user signed out, with its message', async () => {
  fakeSecureStore.before = locked;
  const { auth } = await startApp();
  expect(auth.current).toMatchObject({ isAuthenticated: false, error: 'Store is locked' });
});

test('a forced logout lets features tidy up, clears the cache and tells why; a sign-in resets the count of logouts', async () => {
  const { auth, signInAs } = await startApp();
  await signInAs({ sub: 'ada' });
  queryClient.setQueryData(queryKeys.models, ['cached']);
  const seenByFeature: unknown[] = [];
  onTestFinished(onSessionEnd(() => seenByFeature.push(queryClient.getQueryData(queryKeys.models))));

  await act(forceLogout);
  expect(auth.current).toMatchObject({ isAuthenticated: false, signedOutNotice: 'sessionExpired' });
  expect(seenByFeature).toEqual([['cached']]);
  expect(queryClient.getQueryData(queryKeys.models)).toBeUndefined();

  await act(forceLogout);
  await signInAs({ sub: 'ada' });
  expect(auth.current).toMatchObject({ isAuthenticated: true, signedOutNotice: null });
  await act(forceLogout);
  expect(auth.current.signedOutNotice).toBe('sessionExpired');
});

test('a sign-out that the secure store refuses leaves the user signed in; the next one leaves no secret and no notice', async () => {
  const { auth, signInAs } = await startApp();
  await signInAs({ sub: 'ada' });

  fakeSecureStore.before = locked;
  await expect(auth.current.signOut()).rejects.toThrow('Store is locked');
  expect(auth.current.isAuthenticated).toBe(true);

  fakeSecureStore.before = () => undefined;
  await act(auth.current.signOut);
  expect(auth.current).toMatchObject({ isAuthenticated: false, signedOutNotice: null });
  expect(fakeSecureStore.entries.size).toBe(0);
});

test.each([
  ['a sign-out', undefined, { isAuthenticated: false, restarts: 0 }],
  ['the sign-in of somebody else', { sub: 'bob' }, { isAuthenticated: false, restarts: 1 }],
  ['a new sign-in of the same person', { sub: 'ada' }, { isAuthenticated: true, restarts: 0 }],
])('a tab that has missed %s follows it at once', async (_name, claims, expected) => {
  const { auth, signInAs } = await startApp();
  await signInAs({ sub: 'ada' });
  const record = { accessToken: 'b', refreshToken: 'b', idToken: claims && idTokenWith(claims) };
  await setSecureValue(secureKeys.tokens, claims ? JSON.stringify(record) : null);
  await act(async () => fakeBrowserTabs.receive('notStored'));
  expect({ isAuthenticated: auth.current.isAuthenticated, restarts: fakeBrowserTabs.restarts }).toEqual(expected);
});

test('a signed-out tab that has missed a sign-in restarts into it', async () => {
  await startApp();
  await setSecureValue(secureKeys.tokens, JSON.stringify({ accessToken: 'a', refreshToken: 'a' }));
  await act(async () => fakeBrowserTabs.receive('notStored'));
  expect(fakeBrowserTabs.restarts).toBe(1);
});

test.each([
  [{ sub: 'ada', email: 'old' }, { sub: 'ada', email: 'new' }, true],
  [{ email: 'ada' }, { email: 'ada' }, true],
  [{ sub: 'ada' }, { sub: 'bob' }, false],
  [{}, {}, false],
])('what %j left is still there for %j: %s', async (first, second, isKept) => {
  const { auth, signInAs } = await startApp();
  await signInAs(first);
  useAppStore.getState().setDraftMessage('unsent');
  for (const key of ENTRIES) fakeKeyValueStore.entries.set(key, 'x');
  await act(auth.current.signOut);

  await signInAs(second);

  expect(useAppStore.getState().draftMessage).toBe(isKept ? 'unsent' : '');
  const cleared = ENTRIES.filter((key) => !fakeKeyValueStore.entries.has(key));
  expect(cleared).toEqual(isKept ? [] : ENTRIES_OF_AN_ACCOUNT);
});

test.each([
  ['somebody else', 'ada', { sub: 'bob' }, ENTRIES_OF_AN_ACCOUNT],
  ['the same person', 'ada', { sub: 'ada' }, []],
  ['nobody', 'ada', {}, []],
  ['somebody, on a device that was nobody’s,', undefined, { sub: 'bob' }, []],
])('what a start clears after an interrupted sign-in of %s', async (_name, owner, claims, expected) => {
  const { signInAs } = await startApp();
  if (owner) await signInAs({ sub: owner });
  for (const key of ENTRIES) fakeKeyValueStore.entries.set(key, 'x');
  await saveTokenResponse({ access_token: 'a', refresh_token: 'r', id_token: idTokenWith(claims) });

  const { auth } = await startApp();
  expect(auth.current.isAuthenticated).toBe(true);
  expect(ENTRIES.filter((key) => !fakeKeyValueStore.entries.has(key))).toEqual(expected);
  expect(fakeKeyValueStore.entries.has(deviceKeys.accountFingerprint)).toBe(true);
});

test("a new account is let in only once the last one's data is reset, even when the device refuses to remove its entries", async () => {
  const { auth } = await startApp();
  const reset = Promise.withResolvers<void>();
  let isResetting = false;
  onTestFinished(
    onAccountChange(() => {
      isResetting = true;
      return reset.promise;
    }),
  );
  fakeKeyValueStore.entries.set('mobile.parkedDraft.newChat', 'x');
  fakeKeyValueStore.before = locked;
  scriptPortal(() => jsonAnswer({ access_token: 'a', refresh_token: 'r' }));

  void auth.current.signInWithPassword({ email: 'e', password: 'p' });
  await waitFor(() => expect(isResetting).toBe(true));
  expect(auth.current.isAuthenticated).toBe(false);
  reset.resolve();
  await waitFor(() => expect(auth.current.isAuthenticated).toBe(true));
});

test('a failed browser sign-in ends the wait and says why', async () => {
  const { auth } = await startApp();
  fakeWebAuthSession.blocked = true;
  await act(() => auth.current.signIn());
  expect(auth.current).toMatchObject({ isLoading: false, error: expect.stringContaining('Allow pop-ups') });
});
