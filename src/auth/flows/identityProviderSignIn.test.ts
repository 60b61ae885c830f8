import { afterEach, expect, test } from 'vitest';
import { hasStoredSession, loadAuthClientId, loadInstanceDomain } from '@/api/session/tokenStore';
import { asRecord } from '@/core/values/narrow';
import { fakeWebAuthSession } from '@/platform/webAuthSession/webAuthSession.fake';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { fetchOAuthProviders, signInWithEnterpriseIdp, signInWithSocialProvider } from './identityProviderSignIn';

const TOKENS = 'access_token=a&refresh_token=r&email=ada%40example.org';

/** A provider that calls back with `query`, in which STATE stands for the state it was given. */
function providerCallsBackWith(query: string) {
  const sent = scriptPortal(() => jsonAnswer({ authUrl: 'https://idp.example' }));
  fakeWebAuthSession.respond = async (_, callbackUrl) => ({
    type: 'success',
    url: `${callbackUrl}?${query.replace('STATE', String(asRecord(sent[0]?.body)?.state))}`,
  });
  return sent;
}

afterEach(() => expect(fakeWebAuthSession.openWindows).toBe(0));

test.each([
  [`${TOKENS}&state=STATE`, { status: 'success', email: 'ada@example.org' }],
  [`${TOKENS}&state=forged`, { status: 'error', code: 'state' }],
  [TOKENS, { status: 'error', code: 'state' }],
  [`${TOKENS}&state=STATE&error=denied`, { status: 'error', code: 'provider' }],
  ['state=STATE', { status: 'error', code: 'tokens' }],
])('the social callback %s gives %j', async (query, result) => {
  providerCallsBackWith(query);
  expect(await signInWithSocialProvider('apple')).toEqual(result);
  expect(await hasStoredSession()).toBe(result.status === 'success');
});

test('the next try takes the answer of a sign-in page that was left, but only once', async () => {
  const sent = scriptPortal(() => jsonAnswer({ authUrl: 'https://idp.example' }));
  expect(await signInWithSocialProvider('apple')).toEqual({ status: 'cancelled' });
  providerCallsBackWith(`${TOKENS}&state=${String(asRecord(sent[0]?.body)?.state)}`);
  expect(await signInWithSocialProvider('apple')).toMatchObject({ status: 'success' });
  expect(await signInWithSocialProvider('apple')).toEqual({ status: 'error', code: 'state' });
});

test.each([
  [200, { status: 'cancelled' }],
  [500, { status: 'error', code: 'initiate' }],
])('opens the window within the tap and takes it away again (initiate answers %i)', async (status, result) => {
  scriptPortal(() => jsonAnswer({ authorization_url: 'https://idp.example' }, status));
  const signIn = signInWithSocialProvider('apple');
  expect(fakeWebAuthSession.openWindows).toBe(1);
  expect(await signIn).toEqual(result);
});

test.each([
  ['', null],
  ['&instance_domain=http://ACME.example/&client_id=acme-app', 'acme-app'],
])('an organisation callback with %j stores the portal that was asked', async (extra, clientId) => {
  const sent = providerCallsBackWith(TOKENS + extra);
  await signInWithEnterpriseIdp({ instanceDomain: 'acme.example', email: ' ada@acme.example ', locale: 'de' });

  expect(sent[0]?.url).toBe('https://acme.example/api/auth/enterprise-oauth/initiate');
  expect(sent[0]?.body).toEqual({ domain: 'acme.example', email: 'ada@acme.example', locale: 'de' });
  expect(await loadInstanceDomain()).toBe('acme.example');
  expect(await loadAuthClientId()).toEqual({ set: true, clientId });
});

test('an organisation callback for another portal is refused', async () => {
  providerCallsBackWith(`${TOKENS}&instance_domain=acme.example.evil.example`);
  const request = { instanceDomain: 'acme.example', email: 'ada@acme.example' };
  expect(await signInWithEnterpriseIdp(request)).toEqual({ status: 'error', code: 'state' });
  expect(await hasStoredSession()).toBe(false);
});

test.each([
  ['{"enabled":true,"providers":{"apple":true,"x":false}}', 200, { apple: true, x: false }],
  ['{"enabled":false,"providers":{"apple":true}}', 200, {}],
  ['<html>', 200, null],
  ['{}', 500, null],
])('the providers answer %s (%i) gives %j', async (body, status, providers) => {
  scriptPortal(() => new Response(body, { status }));
  expect(await fetchOAuthProviders()).toEqual(providers);
});
