import { expect, test } from 'vitest';
import { buildUserProfile, readIdTokenClaims } from './claims';

const encode = (payload: string | Uint8Array) => `h.${Buffer.from(payload).toString('base64url')}.s`;
const profileOf = (idToken: unknown) => buildUserProfile(readIdTokenClaims(idToken));

test.each([
  [{ given_name: ' zoë ', family_name: 'Ångström', name: 'unused' }, 'zoë Ångström', 'Z'],
  [{ family_name: '𠮷田???>>>' }, '𠮷田???>>>', '𠮷'],
  [{ given_name: 7, name: ' ', preferred_username: 'ßeta' }, 'ßeta', 'S'],
  [{ email: 'ada@example.org' }, '', 'A'],
])('the claims %j', (claims, displayName, initial) => {
  expect(profileOf(encode(JSON.stringify(claims)))).toMatchObject({ displayName, initial });
});

test.each([undefined, 'one-piece', 'h.!!!.s', encode('not json'), encode('null'), encode(Uint8Array.of(0xff))])(
  'the token %s tells nothing',
  (idToken) => {
    expect(profileOf(idToken)).toEqual({ displayName: '', firstName: '', lastName: '', initial: '?' });
  },
);
