import { bytesToBase64Url } from './base64Url';

export const OAUTH_STATE_BYTE_LENGTH = 32;

export function buildOAuthState(randomBytes: Uint8Array): string {
  if (randomBytes.length !== OAUTH_STATE_BYTE_LENGTH) {
    throw new Error(`OAuth state requires ${OAUTH_STATE_BYTE_LENGTH} random bytes`);
  }
  return bytesToBase64Url(randomBytes);
}

export function validateReturnedState(sent: string, returned: string | null | undefined): boolean {
  return Boolean(returned) && returned === sent;
}
