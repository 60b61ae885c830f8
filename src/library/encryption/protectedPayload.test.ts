import { expect, it } from 'vitest';
import { isContentEncrypted, normalizeShareEncryptedPayload, parsePasswordProtectedPayload } from './protectedPayload';

const bytes = (count: number) => Buffer.alloc(count, 0xfb).toString('base64');

it.each([
  [bytes(28), true, [16, 12, 0]],
  [bytes(33), true, [16, 12, 5]],
  [`${bytes(16)}:${bytes(12)}:${bytes(5)}`, true, [16, 12, 5]],
  [`${bytes(15)}:${bytes(12)}:${bytes(5)}`, false, [15, 12, 5]],
])('splits %s', (payload, isEncrypted, lengths) => {
  expect(isContentEncrypted(payload)).toBe(isEncrypted);
  expect(Object.values(parsePasswordProtectedPayload(payload)).map((part) => part.length)).toEqual(lengths);
});

it.each([
  [bytes(27), false, 'Encrypted data too short'],
  ['not Base64!', false, 'Invalid encrypted data format'],
  [`${bytes(16)}:${bytes(12)}`, false, 'Invalid encrypted data format'],
  [`${bytes(16)}:${bytes(12)}:`, true, 'Invalid encrypted data format'],
  [`${bytes(16)}:${bytes(12)}:${bytes(3)}:${bytes(3)}`, false, 'Invalid encrypted data encoding'],
])('refuses to split %s', (payload, isEncrypted, message) => {
  expect(isContentEncrypted(payload)).toBe(isEncrypted);
  expect(() => parsePasswordProtectedPayload(payload)).toThrow(message);
});

it('reads the payload of a share from a text or a list of one', () => {
  const stored = [' abc ', ['abc'], ['  '], ['a', 'b'], [], 7];
  expect(stored.map(normalizeShareEncryptedPayload)).toEqual(['abc', 'abc', null, null, null, null]);
});
