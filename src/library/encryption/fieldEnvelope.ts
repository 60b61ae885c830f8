import { FIELD_ENCRYPTION_OPEN_TAG } from '@/core/encryption/fieldEnvelope';

export const FIELD_ENCRYPTION_CLOSE_TAG = '</PBKDF2>';

/** Describes the envelope. On many opening tags it takes quadratic time, so the functions below search by index. */
export const FIELD_ENCRYPTION_ENVELOPE_REGEX = /<PBKDF2>(.*?)<\/PBKDF2>/;

export type FieldEncryptionEnvelope =
  `${typeof FIELD_ENCRYPTION_OPEN_TAG}${string}${typeof FIELD_ENCRYPTION_CLOSE_TAG}`;

const LINE_BREAK = /[\n\r\u2028\u2029]/;

/** The payload of the leftmost envelope, which may be empty. */
export function extractFieldEncryptedPayload(text: string): string | null {
  for (const line of text.split(LINE_BREAK)) {
    const opening = line.indexOf(FIELD_ENCRYPTION_OPEN_TAG);
    if (opening === -1) continue;
    const start = opening + FIELD_ENCRYPTION_OPEN_TAG.length;
    const end = line.indexOf(FIELD_ENCRYPTION_CLOSE_TAG, start);
    if (end !== -1) return line.slice(start, end);
  }
  return null;
}

export function isFieldEncryptedFormat(text?: string | null): boolean {
  return typeof text === 'string' && extractFieldEncryptedPayload(text) !== null;
}

export function wrapFieldEncryptedPayload(payload: string): FieldEncryptionEnvelope {
  return `${FIELD_ENCRYPTION_OPEN_TAG}${payload}${FIELD_ENCRYPTION_CLOSE_TAG}`;
}
