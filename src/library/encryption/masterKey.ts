/*
 * User data is encrypted under a data master key (DMK). That key is only ever stored wrapped: encrypted under a
 * key-encryption key (KEK) that is derived from the password. A password change then rewraps one key, not all data.
 */
import { bytesToBase64 } from '@/core/values/base64';
import { base64ToBytes } from './base64ToBytes';
import { DEFAULT_ENCRYPTION_CONFIG } from './encryptionConfig';

/** The caller brings the primitives, in the shape of Web Crypto: a phone's engine has none. */
export type CryptoProvider = {
  getRandomValues(bytes: Bytes): Bytes;
  subtle: Pick<SubtleCrypto, 'importKey' | 'deriveKey' | 'encrypt' | 'decrypt' | 'digest'>;
};

type Bytes = Uint8Array<ArrayBuffer>;

const { iterations, ivLength, tagLength } = DEFAULT_ENCRYPTION_CONFIG;
const KEY_BITS = 256;
const KEY_USES: KeyUsage[] = ['encrypt', 'decrypt'];

export function generateDmk(provider: CryptoProvider): Bytes {
  return provider.getRandomValues(new Uint8Array(KEY_BITS / 8));
}

export async function deriveKek({ subtle }: CryptoProvider, password: string, salt: Bytes): Promise<CryptoKey> {
  const passwordBytes = new TextEncoder().encode(password);
  const material = await subtle.importKey('raw', passwordBytes, 'PBKDF2', false, ['deriveBits', 'deriveKey']);
  const derivation = { name: 'PBKDF2', salt, iterations, hash: 'SHA-256' };
  return subtle.deriveKey(derivation, material, { name: 'AES-GCM', length: KEY_BITS }, false, KEY_USES);
}

/** Returns "iv:ciphertext" in Base64, with a fresh IV each time. */
export async function wrapMasterKey(provider: CryptoProvider, dmk: Bytes, kek: CryptoKey): Promise<string> {
  const iv = provider.getRandomValues(new Uint8Array(ivLength));
  const encrypted = await provider.subtle.encrypt({ name: 'AES-GCM', iv, tagLength }, kek, dmk);
  return `${bytesToBase64(iv)}:${bytesToBase64(new Uint8Array(encrypted))}`;
}

export async function unwrapMasterKey({ subtle }: CryptoProvider, wrapped: string, kek: CryptoKey): Promise<Bytes> {
  const [ivText, encryptedText, surplus] = wrapped.split(':');
  if (ivText === undefined || encryptedText === undefined || surplus !== undefined) {
    throw new Error('Invalid wrappedMasterKey format');
  }
  const [iv, encrypted] = [base64ToBytes(ivText), base64ToBytes(encryptedText)];
  try {
    return new Uint8Array(await subtle.decrypt({ name: 'AES-GCM', iv, tagLength }, kek, encrypted));
  } catch (cause) {
    throw new Error('Incorrect password — could not unwrap master key', { cause });
  }
}

/** The key's hash in Base64, by which an unwrapped key can be checked. */
export async function dmkCheckValue({ subtle }: CryptoProvider, dmk: Bytes): Promise<string> {
  return bytesToBase64(new Uint8Array(await subtle.digest('SHA-256', dmk)));
}

export function importDmkAsCryptoKey({ subtle }: CryptoProvider, dmk: Bytes): Promise<CryptoKey> {
  return subtle.importKey('raw', dmk, 'AES-GCM', true, KEY_USES);
}
