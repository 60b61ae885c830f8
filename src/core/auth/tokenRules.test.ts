import { expect, test } from 'vitest';
import { computeExpiryDate, shouldRefreshAccessToken, toStoredTokens } from './tokenRules';

test.each([
  [60, 'r', true],
  [60.001, 'r', false],
  [-5, 'r', true],
  [0, 'r', false],
  [10, undefined, false],
])('a token good for %d s with the refresh token %s is due: %s', (seconds, refreshToken, isDue) => {
  const tokens = toStoredTokens({ access_token: 'a', refresh_token: refreshToken, expires_in: seconds }, 1000);
  expect(shouldRefreshAccessToken(tokens, 1000)).toBe(isDue);
});

test.each([undefined, 0, '300', NaN, Infinity, Number.MAX_SAFE_INTEGER])(
  'the lifetime %s gives no expiry',
  (seconds) => {
    expect(computeExpiryDate(seconds)).toBeUndefined();
  },
);
