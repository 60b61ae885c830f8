/** A password-protected payload is Base64 in one of two forms: "salt:iv:ciphertext", or one blob of all three. */
import { trimmedText } from '@/core/values/narrow';
import { base64ToBytes } from './base64ToBytes';
import { DEFAULT_ENCRYPTION_CONFIG } from './encryptionConfig';

export type ProtectedPayload = { salt: Uint8Array; iv: Uint8Array; encrypted: Uint8Array };

const { saltLength, ivLength } = DEFAULT_ENCRYPTION_CONFIG;
const HEADER_LENGTH = saltLength + ivLength;
const INVALID_FORMAT = 'Invalid encrypted data format';

function tryDecode(text: string): Uint8Array | undefined {
  try {
    return base64ToBytes(text);
  } catch {
    return undefined;
  }
}

/** Goes by the form alone, so any Base64 text of enough length passes. */
export function isContentEncrypted(text: unknown): boolean {
  if (typeof text !== 'string') return false;
  if (!text.includes(':')) return (tryDecode(text)?.length ?? 0) >= HEADER_LENGTH;
  const parts = text.split(':');
  if (parts.length !== 3) return false;
  const [salt, iv, encrypted] = parts.map(tryDecode);
  return salt?.length === saltLength && iv?.length === ivLength && encrypted !== undefined;
}

function parseBlob(payload: string): ProtectedPayload {
  const bytes = tryDecode(payload);
  if (!bytes) throw new Error(INVALID_FORMAT);
  if (bytes.length < HEADER_LENGTH) throw new Error('Encrypted data too short');
  return {
    salt: bytes.slice(0, saltLength),
    iv: bytes.slice(saltLength, HEADER_LENGTH),
    encrypted: bytes.slice(HEADER_LENGTH),
  };
}

/** Unlike `isContentEncrypted`, this takes a salt and an IV of any length in the three-part form. */
export function parsePasswordProtectedPayload(payload: string): ProtectedPayload {
  if (!payload.includes(':')) return parseBlob(payload);
  const [saltText = '', ivText = '', ...rest] = payload.split(':');
  const parts = [saltText, ivText, rest.join(':')];
  if (parts.includes('')) throw new Error(INVALID_FORMAT);
  const [salt, iv, encrypted] = parts.map(tryDecode);
  if (!salt || !iv || !encrypted) throw new Error('Invalid encrypted data encoding');
  return { salt, iv, encrypted };
}

/** A share stores its payload as a text, or as a list of that one text. */
export function normalizeShareEncryptedPayload(value: unknown): string | null {
  return trimmedText(Array.isArray(value) && value.length === 1 ? value[0] : value) ?? null;
}
