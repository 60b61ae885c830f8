import { asRecord, asText, finiteNumber } from '@/core/values/narrow';
import type { StoredAuthClientId, StoredTokens, TokenResponse } from './types';

export const PROACTIVE_REFRESH_WINDOW_MS = 60_000;

/** The answer of a token endpoint, when it holds an access token. */
export function readTokenResponse(answer: unknown): TokenResponse | undefined {
  const fields = asRecord(answer) ?? {};
  const accessToken = asText(fields.access_token);
  if (!accessToken) return undefined;
  return {
    access_token: accessToken,
    refresh_token: asText(fields.refresh_token),
    id_token: asText(fields.id_token),
    expires_in: finiteNumber(fields.expires_in),
    refresh_expires_in: finiteNumber(fields.refresh_expires_in),
  };
}

export function computeExpiryDate(seconds: unknown, now = Date.now()): string | undefined {
  const lifetime = finiteNumber(seconds);
  if (!lifetime) return undefined;
  const expiry = new Date(now + lifetime * 1000);
  // "Never" is sometimes written as a lifetime beyond the last time that a date can hold.
  return Number.isNaN(expiry.getTime()) ? undefined : expiry.toISOString();
}

export function toStoredTokens(response: TokenResponse, now = Date.now()): StoredTokens {
  return {
    accessToken: response.access_token,
    refreshToken: response.refresh_token,
    idToken: response.id_token,
    tokenType: 'Bearer',
    accessTokenExpiresAt: computeExpiryDate(response.expires_in, now),
    refreshTokenExpiresAt: computeExpiryDate(response.refresh_expires_in, now),
  };
}

/** A missing or unreadable expiry is never reached. */
export function isReached(expiry: string | undefined, time: number): boolean {
  return time >= Date.parse(expiry ?? '');
}

export function shouldRefreshAccessToken(tokens: StoredTokens | null | undefined, now = Date.now()): boolean {
  if (!tokens?.refreshToken) return false;
  return isReached(tokens.accessTokenExpiresAt, now + PROACTIVE_REFRESH_WINDOW_MS);
}

export function resolveRefreshClientId(stored: StoredAuthClientId, configured: string): string | null {
  return stored.set ? stored.clientId : configured;
}
