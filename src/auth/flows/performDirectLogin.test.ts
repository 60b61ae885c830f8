import { expect, test } from 'vitest';
import { hasStoredSession, loadAuthClientId, loadInstanceDomain } from '@/api/session/tokenStore';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { performDirectLogin } from './performDirectLogin';

const TOKENS = { access_token: 'a', refresh_token: 'r' };
const ADA = { email: ' ada@example.org ', password: ' as typed ' };

test.each([
  [428, {}, '', { kind: 'otpRequired' }],
  [401, {}, '123', { kind: 'invalidCredentials' }],
  [403, { error: 'EMAIL_NOT_VERIFIED' }, '123', { kind: 'emailNotVerified', email: 'ada@example.org' }],
  [403, { error: 'EMAIL_NOT_VERIFIED', userEmail: 'a@b.c' }, '', { kind: 'emailNotVerified', email: 'a@b.c' }],
  [
    403,
    { error: 'ACCOUNT_RECOVERY_NEEDED', recoveryEmailSent: 1 },
    '',
    { kind: 'accountRecovery', recoveryEmailSent: false },
  ],
  [403, { error: 'Nope' }, '123', { kind: 'invalidOtp' }],
  [403, { error: 'Nope', message: 'unused' }, '', { kind: 'error', message: 'Nope' }],
  [500, { message: 'Down' }, '', { kind: 'error', message: 'Down' }],
  [201, TOKENS, '', { kind: 'error' }],
  [200, null, '', { kind: 'error' }],
])('%i %j with the code %j gives %j and stores nothing', async (status, answer, otpCode, outcome) => {
  scriptPortal(() => jsonAnswer(answer, status));
  expect(await performDirectLogin({ ...ADA, otpCode })).toEqual(outcome);
  expect(fakeSecureStore.entries.size).toBe(0);
});

test('a lost network is an outcome, not an exception', async () => {
  scriptPortal(() => Promise.reject(new TypeError('Network request failed')));
  expect(await performDirectLogin(ADA)).toEqual({ kind: 'error' });
});

test("a success is a session at the public portal, also where an organisation's was stored", async () => {
  fakeSecureStore.entries.set('brimora.mobile.instanceDomain', 'acme.example');
  const sent = scriptPortal(() => jsonAnswer(TOKENS));

  expect(await performDirectLogin({ ...ADA, otpCode: '' })).toEqual({ kind: 'success' });

  expect(sent[0]?.url).toBe('https://portal.example/api/auth/keycloak-direct-login');
  expect(sent[0]?.body).toEqual({ email: 'ada@example.org', password: ' as typed ' });
  expect(await hasStoredSession()).toBe(true);
  expect(await loadInstanceDomain()).toBe('https://portal.example');
  expect(await loadAuthClientId()).toEqual({ set: true, clientId: null });
});
