import { expect, test } from 'vitest';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';
import { deleteSession, hasStoredSession, loadAuthClientId, loadTokens, saveSession } from './tokenStore';

const SESSION = { instanceDomain: 'acme.example', clientId: 'app', tokens: { access_token: 'a', refresh_token: 'r' } };

function crashAtWrite(number: number) {
  let writes = 0;
  fakeSecureStore.before = (operation) => {
    if (operation !== 'get' && ++writes >= number) throw new Error('crash');
  };
}

test.each([1, 2, 3])('a crash at write %i of a sign-in leaves the device signed out', async (number) => {
  crashAtWrite(number);
  await expect(saveSession(SESSION)).rejects.toThrow('crash');
  expect(await hasStoredSession()).toBe(false);
});

test('a sign-in without a refresh token fails, and stores nothing', async () => {
  const signIn = saveSession({ ...SESSION, tokens: { access_token: 'a' } });
  await expect(signIn).rejects.toMatchObject({ code: 'clientNotConfigured' });
  expect(fakeSecureStore.entries.size).toBe(0);
});

test.each([
  [1, ['brimora.mobile.instanceDomain', 'brimora.mobile.authClientId', 'brimora.mobile.tokens']],
  [2, ['brimora.mobile.instanceDomain', 'brimora.mobile.authClientId']],
  [3, ['brimora.mobile.instanceDomain']],
])('a crash at write %i of a sign-out leaves no token without its portal', async (number, keysLeft) => {
  await saveSession(SESSION);
  crashAtWrite(number);
  await expect(deleteSession()).rejects.toThrow('crash');
  expect([...fakeSecureStore.entries.keys()]).toEqual(keysLeft);
});

test('a token record that is not JSON is deleted', async () => {
  fakeSecureStore.entries.set('brimora.mobile.tokens', '{"accessTo');
  expect(await loadTokens()).toBeNull();
  expect(fakeSecureStore.entries.size).toBe(0);
});

test.each([
  ['{"clientId":"app"}', true, 'app'],
  ['{"clientId":""}', true, null],
  ['{"clientId":7}', true, null],
  ['null', false, null],
  ['app', false, null],
])('the client id entry %s', async (entry, set, clientId) => {
  fakeSecureStore.entries.set('brimora.mobile.authClientId', entry);
  expect(await loadAuthClientId()).toEqual({ set, clientId });
  expect(fakeSecureStore.entries.size).toBe(set ? 1 : 0);
});
