import { expect, test } from 'vitest';
import { classifyDeleteAccountError } from './classifyDeleteAccountError';
import { buildDeviceInfo, canInitiateDeletion, readDeletionOffer } from './deletionRequests';

test.each([
  [{ status: 403, payload: { retryAfter: 0 } }, 'rateLimited'],
  [{ status: 403, payload: { error: 'Rate Limit exceeded' } }, 'rateLimited'],
  [Object.assign(new Error('rate limit'), { status: 403, payload: 'text' }), 'rateLimited'],
  [{ status: 403, payload: { error: 'Forbidden', retryAfter: null } }, 'notAvailable'],
  [{ status: 429, payload: { retryAfter: 5 } }, 'generic'],
  [{ status: '403' }, 'generic'],
  [undefined, 'generic'],
])('%j is %s', (error, kind) => {
  expect(classifyDeleteAccountError(error)).toBe(kind);
});

test.each([
  ['a@bc', '  I WANT TO DELETE MY ACCOUNT ', true],
  [' a@b ', 'I WANT TO DELETE MY ACCOUNT', false],
  ['a@bc', 'i want to delete my account', false],
])('"%s" with "%s" may go on: %s', (email, phrase, mayGoOn) => {
  expect(canInitiateDeletion(email, phrase)).toBe(mayGoOn);
});

test('a device record is whole with the least that a platform reports', () => {
  const record = buildDeviceInfo({ platform: 'web', appVersion: '1', deviceId: '12345678' });
  expect(record).toStrictEqual({ platform: 'ios', appVersion: '0.0.0', deviceId: '12345678' });
});

test('an offer needs a token, and its missing counts are 0', () => {
  expect(readDeletionOffer({ dataToDelete: {} })).toBeNull();
  const offer = readDeletionOffer({ verificationToken: 't', dataToDelete: { agents: 2, shares: 'many' } });
  expect(offer?.counts.map(({ count }) => count)).toEqual([0, 2, 0, 0]);
});
