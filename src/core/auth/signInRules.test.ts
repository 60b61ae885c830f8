import { expect, test } from 'vitest';
import { parseAuthCallbackUrl, parseDeepLinkQuery } from './authCallback';
import { resolveMobileClientIdFromPayload } from './mobileClientId';
import { buildOAuthState } from './oauthState';

test.each([
  ['x?a=1+2&&b=%C3%AB=&c&a=3+4#d=5', { a: '3 4', b: 'ë=', c: '' }],
  ['x?a%20=%E0', { 'a%20': '%E0' }],
  ['x#y?a=1', {}],
])('the query of %s', (address, query) => {
  expect(parseDeepLinkQuery(address)).toEqual(query);
});

test.each([
  ['BRIMORA://LOGIN/?access_token=a&expires_in=soon&email=', { kind: 'tokens', tokens: { accessToken: 'a' } }],
  ['brimora://login?access_token=a&error=denied&message=No', { kind: 'error', error: 'No' }],
  ['brimora://oauth-callback?access_token=', { kind: 'invalid', reason: 'missing-access-token' }],
  ['brimora://login.evil?access_token=a', { kind: 'invalid', reason: 'unknown-callback' }],
])('the callback %s', (address, parsed) => {
  expect(parseAuthCallbackUrl(address)).toEqual(parsed);
});

test('a state is exactly 32 bytes in Base64 URL form', () => {
  const bytes = new Uint8Array(32).fill(0xfb);
  expect(buildOAuthState(bytes)).toBe(Buffer.from(bytes).toString('base64url'));
  expect(() => buildOAuthState(bytes.slice(1))).toThrow('OAuth state requires 32 random bytes');
});

test.each([
  [{ clientId: ' acme-web ' }, 'acme-web-app', 'convention'],
  [{ clientId: 'acme-app', mobileClientId: ' ' }, 'acme-app', 'convention'],
  [{ clientId: 'acme-web', mobileClientId: 'acme-phone' }, 'acme-phone', 'explicit'],
  [{ clientId: 'acme-web', mobileClientId: 'other-phone' }, 'acme-web-app', 'convention'],
  [{ clientId: '-web', mobileClientId: '-phone' }, '-web-app', 'convention'],
  [{ mobileClientId: 'phone' }, 'phone', 'explicit'],
  [null, 'configured', 'fallback'],
])('the client id for %j is %s', (payload, clientId, source) => {
  expect(resolveMobileClientIdFromPayload(payload, 'configured')).toEqual({ clientId, source });
});
