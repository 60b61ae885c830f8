import { expect, test } from 'vitest';
import { shouldApplyKeycloakIdpHint } from './shouldApplyKeycloakIdpHint';

test.each([
  [{}, 'acme'],
  [{ callbackUrl: '/auth/signing' }, 'acme'],
  [{ callbackUrl: '/auth/signin?x=1' }, undefined],
  [{ callbackUrl: 'HTTPS://acme.example/auth/signin/again' }, undefined],
  [{ callbackUrl: ' ' }, undefined],
  [{ forceLocal: true }, undefined],
  [{ isEnterpriseMode: false }, undefined],
])('the identity provider hint with %j is %s', (change, hint) => {
  const input = { isEnterpriseMode: true, idpHint: ' acme ', callbackUrl: '/chat', ...change };
  expect(shouldApplyKeycloakIdpHint(input)).toBe(hint);
});
