import { expect, test } from 'vitest';
import { matchEnterpriseDomain, normalizeEnterprisePortalUrl } from './enterpriseDomains';

const RECORDS = [
  null,
  { name: 'no portal', email_domains: ['acme.example'] },
  { name: 'no list', portal_url: 'x.example', email_domains: 'acme.example' },
  { portal_url: 'HTTPS://ai.acme.example/', email_domains: [7, ' Acme.example ', 'local'], identity_provider: '' },
  { name: 'globex', portal_url: 'ai.globex.example', email_domains: ['acme.example', 'globex.example'] },
];

test.each([
  [' Grace@ACME.example ', 'ai.acme.example'],
  ['a@b@globex.example', 'globex'],
  ['grace@mail.acme.example', undefined],
  ['@acme.example', undefined],
  ['grace@', undefined],
  ['grace@local', undefined],
])('"%s" belongs to %s', (email, displayName) => {
  expect(matchEnterpriseDomain(email, RECORDS)?.displayName).toBe(displayName);
});

test('an empty identity provider is none', () => {
  expect(matchEnterpriseDomain('grace@acme.example', RECORDS)?.identityProvider).toBeUndefined();
});

test.each([
  [' ai.acme.example// ', 'https://ai.acme.example'],
  ['HTTP://ai.acme.example:8443/', 'https://ai.acme.example:8443'],
  ['  ', null],
  ['///', null],
  ['https://', null],
])('the typed portal address "%s" is %s', (typed, address) => {
  expect(normalizeEnterprisePortalUrl(typed)).toBe(address);
});
