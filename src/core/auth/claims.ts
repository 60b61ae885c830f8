import { asRecord, asText, nonBlankText, trimmedText, type UnknownRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { base64UrlToText } from './base64Url';
import type { UserProfile } from './types';

/** The signature isn't checked: claims serve display and housekeeping, never access. Empty when unreadable. */
export function readIdTokenClaims(idToken: unknown): UnknownRecord {
  const payload = asText(idToken)?.split('.')[1] ?? '';
  return asRecord(parseJson(base64UrlToText(payload) ?? '')) ?? {};
}

function firstCodePoint(text: string): string {
  return Array.from(text)[0] ?? '';
}

export function buildUserProfile(claims: UnknownRecord): UserProfile {
  const firstName = trimmedText(claims.given_name) ?? '';
  const lastName = trimmedText(claims.family_name) ?? '';
  const email = trimmedText(claims.email);
  const fullName = [firstName, lastName].filter(Boolean).join(' ');
  const displayName = fullName || trimmedText(claims.name) || trimmedText(claims.preferred_username) || '';
  const initial = firstCodePoint((displayName || email || '?').toUpperCase());
  return { displayName, email, firstName, initial, lastName };
}

/** What tells this account from another, when the claims hold anything that does. */
export function resolveAccountIdentity(claims: UnknownRecord): string | undefined {
  return nonBlankText(claims.sub) ?? nonBlankText(claims.email) ?? nonBlankText(claims.preferred_username);
}
