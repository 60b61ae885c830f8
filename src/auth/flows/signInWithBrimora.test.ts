import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { hasStoredSession, loadAuthClientId, loadInstanceDomain } from '@/api/session/tokenStore';
import { describeSignInError } from '@/core/auth/SignInFailure';
import { fakeWebAuthSession } from '@/platform/webAuthSession/webAuthSession.fake';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { signInWithBrimora } from './signInWithBrimora';

const ANSWERS: Record<string, unknown> = {
  '/api/auth/keycloak-issuer': { issuer: 'https://id.example' },
  '/api/auth/keycloak-client-id': { clientId: 'acme' },
  '/.well-known/openid-configuration': {
    authorization_endpoint: 'https://id.example/authorize?realm=acme',
    token_endpoint: 'https://id.example/token',
  },
  '/token': { access_token: 'a', refresh_token: 'r' },
};

/** `callback` is the query that comes back, with STATE for the state sent; without one the user closes the window. */
function identityServer(callback: string | undefined, statuses: Record<string, number> = {}) {
  const prompts: URLSearchParams[] = [];
  fakeWebAuthSession.respond = async (url, callbackUrl) => {
    const query = new URL(url).searchParams;
    prompts.push(query);
    if (!callback) return { type: 'cancelled' };
    return { type: 'success', url: `${callbackUrl}?${callback.replace('STATE', query.get('state') ?? '')}` };
  };
  const sent = scriptPortal(({ url }) => {
    const { pathname } = new URL(url);
    return jsonAnswer(ANSWERS[pathname] ?? {}, statuses[pathname]);
  });
  return { prompts, sent };
}

test('exchanges the code with the verifier of its challenge and stores the session', async () => {
  const { prompts, sent } = identityServer('code=c1&state=STATE');
  await signInWithBrimora('https://acme.example/');

  const exchange = Object.fromEntries(new URLSearchParams(String(sent.at(-1)?.body)));
  expect(exchange).toMatchObject({ code: 'c1', client_id: 'acme-app', redirect_uri: 'brimora://login' });
  expect(Object.fromEntries(prompts[0] ?? [])).toMatchObject({
    realm: 'acme',
    scope: 'openid profile email offline_access',
    code_challenge: createHash('sha256').update(String(exchange.code_verifier)).digest('base64url'),
  });
  expect(await hasStoredSession()).toBe(true);
  expect(await loadInstanceDomain()).toBe('https://acme.example');
  expect(await loadAuthClientId()).toEqual({ set: true, clientId: 'acme-app' });
});

test('a sign-in window that remembers the last person is told to ask for a log-in', async () => {
  const { prompts } = identityServer('code=c1&state=STATE');
  await signInWithBrimora();
  fakeWebAuthSession.remembersLastPerson = true;
  await signInWithBrimora();
  expect(prompts.map((query) => query.get('prompt'))).toEqual([null, 'login']);
});

test('takes the answer of a page that was left, which Android brings back at the next try', async () => {
  const { prompts } = identityServer(undefined);
  await expect(signInWithBrimora()).rejects.toThrow('cancelled');
  identityServer(`code=c1&state=${prompts[0]?.get('state')}`);
  await signInWithBrimora();
  expect(await hasStoredSession()).toBe(true);
});

test.each([
  [undefined, {}, 'cancelled'],
  [undefined, { '/authorize': 400 }, 'clientNotConfigured'],
  ['error=INVALID_CLIENT', {}, 'clientNotConfigured'],
  ['error=denied&error_description=Not+today', {}, 'Not today'],
  ['code=c1&state=forged', {}, 'failed'],
  ['state=STATE', {}, 'cancelled'],
  ['code=c1&state=STATE', { '/token': 400 }, 'The identity server gave no token.'],
  [undefined, { '/api/auth/keycloak-issuer': 404 }, 'Keycloak issuer is not configured for this portal.'],
])('the callback %s with the statuses %j tells %j', async (callback, statuses, text) => {
  identityServer(callback, statuses);
  const failure = await signInWithBrimora().catch((error: unknown) => error);
  expect(describeSignInError(failure, (key) => key.replace('common.mobileAuth.browserSignIn.', ''))).toBe(text);
  expect(await hasStoredSession()).toBe(false);
  expect(fakeWebAuthSession.openWindows).toBe(0);
});
