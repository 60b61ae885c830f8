import { expect, test } from 'vitest';
import { readBuildSettings } from './readBuildSettings';

test("the configured portal wins over the page's own and gives the legal pages that aren't configured", () => {
  const configured = { portalBaseUrl: 'https://acme.example//', privacyPolicyUrl: 'https://legal.example/privacy' };
  expect(readBuildSettings(configured, 'https://page.example')).toMatchObject({
    portalBaseUrl: 'https://acme.example//',
    termsOfUseUrl: 'https://acme.example/terms',
    privacyPolicyUrl: 'https://legal.example/privacy',
  });
});

test.each([undefined, '  ', 7])('a value of %j counts as not configured', (value) => {
  const configured = { portalBaseUrl: value, keycloakClientId: value, faviconServiceUrl: value };
  expect(readBuildSettings(configured, 'https://page.example')).toMatchObject({
    portalBaseUrl: 'https://page.example',
    keycloakClientId: 'sjrtewl-dgenzgi-svc',
    faviconServiceUrl: undefined,
  });
});

test('a device build without a portal says what to set', () => {
  expect(() => readBuildSettings({})).toThrow('EXPO_PUBLIC_PORTAL_URL');
});
