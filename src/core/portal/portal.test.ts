import { describe, expect, it } from 'vitest';
import { normalizePortalVersion, resolveAppVersionDisplay } from './portalVersion';
import { buildPortalWebUrl, portalDisplayHost } from './portalWebAddress';

describe('the version footnote', () => {
  it.each<[unknown, string | null, string | null, string | null, string | null]>([
    [{ version: '2.14.0', commitHash: '0123456789abcdef' }, '1.4.0', '57', '2.14.0', '1.4.0 (57) · 01234567'],
    [{ version: ' 2.1 ', commitHash: 'unknown' }, '1.4.0', ' ', '2.1', '1.4.0'],
    [{ version: '2.1', commitHash: 'abc' }, null, '57', '2.1', 'abc'],
    [{ version: 'unknown', commitHash: 'abc' }, '1.4.0', '57', null, '1.4.0 (57)'],
    [{ version: 2 }, null, null, null, null],
    [undefined, null, null, null, null],
  ])('for the answer %j and the app %j (%j) reads %j and %j', (answer, version, build, headline, diagnostic) => {
    expect(resolveAppVersionDisplay(normalizePortalVersion(answer), version, build)).toEqual({ headline, diagnostic });
  });
});

describe("the portal's web address", () => {
  it.each([
    [undefined, 'https://a.example'],
    ['settings', 'https://a.example/settings'],
    ['/settings', 'https://a.example/settings'],
  ])('with the path %j is %s', (path, expected) => {
    expect(buildPortalWebUrl(' https://a.example// ', path)).toBe(expected);
  });

  it.each([
    ['HTTPS://a.example:8443/portal/', 'a.example:8443'],
    [' a.example/portal/ ', 'a.example/portal'],
  ])('%j is shown as %s', (address, expected) => {
    expect(portalDisplayHost(address)).toBe(expected);
  });
});
