import { expect, test } from 'vitest';
import { buildShareLinkRequest, buildShareUrl } from './shareLinks';

const conversationId = 'ABCDEF01-2345-6789-abcd-ef0123456789';
const shareType = 'conversation';

test.each(['', 'chat-1', `temp-${conversationId}`])('%j cannot be shared', (id) => {
  expect(buildShareLinkRequest({ conversationId: id, shareType })).toBeUndefined();
});

test('the request holds an expiry and a password only when there are any', () => {
  expect(buildShareLinkRequest({ conversationId, shareType, password: '  ' })).toStrictEqual({
    shareType,
    conversationId,
  });
  expect(buildShareLinkRequest({ conversationId, shareType, password: ' pw ', expiresAt: new Date(0) })).toMatchObject({
    password: 'pw',
    expiresAt: '1970-01-01T00:00:00.000Z',
  });
});

test('the address has one slash after the portal', () => {
  expect(buildShareUrl('https://portal.example//', 'id', 's')).toBe('https://portal.example/secure-share/id?secret=s');
});
