import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { apiRequest } from '@/api/client/apiRequest';
import { fakeBrowserTabs } from '@/platform/browserTabs/browserTabs.fake';
import { idTokenWith, jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { forceLogout } from './forceLogout';
import { refreshAccessTokenOutcome } from './refreshTokens';
import { sessionSignal } from './sessionSignal';
import { deleteSession, getSecureValue, onSessionLeft, saveTokenResponse, setSecureValue } from './tokenStore';

const TOKENS_KEY = 'brimora.mobile.tokens';

const otherTabStores = (sub: string, token: string) =>
  setSecureValue(
    TOKENS_KEY,
    JSON.stringify({ accessToken: token, refreshToken: token, idToken: idTokenWith({ sub }) }),
  );

beforeEach(
  () => void saveTokenResponse({ access_token: 'a', refresh_token: 'a', id_token: idTokenWith({ sub: 'ada' }) }),
);

test('a tab that missed the sign-in of another account sends nothing under it, and deletes nothing', async () => {
  const sent = scriptPortal(() => jsonAnswer({}));
  await apiRequest('/first');
  const sessionEnded = sessionSignal();
  await otherTabStores('zoe', 'z');

  await expect(apiRequest('/second')).rejects.toMatchObject({ status: 401 });
  await expect(apiRequest('/third')).rejects.toMatchObject({ status: 401 });
  await forceLogout();
  expect(sent).toHaveLength(1);
  expect(sessionEnded.aborted).toBe(true);
  expect(await getSecureValue(TOKENS_KEY)).toContain('"z"');
});

test('a tab that waited for the refresh of another takes its result', async () => {
  const sent = scriptPortal(() => jsonAnswer({}, 401));
  fakeBrowserTabs.whileWaitingForLock = () => otherTabStores('ada', 'renewed');
  expect(await refreshAccessTokenOutcome()).toMatchObject({ kind: 'refreshed', tokens: { accessToken: 'renewed' } });
  expect(sent).toEqual([]);
});

test('a tab gives up a session that is no longer stored, and has the other tabs check theirs', async () => {
  // Some portals send no id token, which would name the account.
  await saveTokenResponse({ access_token: 'a', refresh_token: 'a' });
  const sent = scriptPortal(() => jsonAnswer({}));
  const reasons: string[] = [];
  onTestFinished(onSessionLeft((reason) => reasons.push(reason)));
  await apiRequest('/first');
  await setSecureValue(TOKENS_KEY, null);
  await expect(apiRequest('/second')).rejects.toMatchObject({ status: 401 });
  expect([reasons, fakeBrowserTabs.announced, sent.length]).toEqual([['notStored'], ['notStored'], 1]);
});

test('a sign-out is announced, and no request follows it', async () => {
  const sent = scriptPortal(() => jsonAnswer({}));
  await deleteSession();
  await expect(apiRequest('/settings')).rejects.toMatchObject({ status: 401 });
  expect([fakeBrowserTabs.announced, sent]).toEqual([['signedOut'], []]);
});
