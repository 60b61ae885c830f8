/** An encrypted text field holds its payload between two tags, on one line, anywhere in the text. */

export const FIELD_ENCRYPTION_OPEN_TAG = '<PBKDF2>';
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

/** The opening tag alone decides: a damaged envelope must not be overwritten or shown either. */
export function holdsEncryptedText(text: unknown): boolean {
  return typeof text === 'string' && text.includes(FIELD_ENCRYPTION_OPEN_TAG);
}

/** A text for a title or a summary line, where an envelope would look like damage. */
export function withoutCiphertext(text: string, encryptedWord: string): string {
  return holdsEncryptedText(text) ? text.slice(0, text.indexOf(FIELD_ENCRYPTION_OPEN_TAG)) + encryptedWord : text;
}

export function wrapFieldEncryptedPayload(payload: string): FieldEncryptionEnvelope {
  return `${FIELD_ENCRYPTION_OPEN_TAG}${payload}${FIELD_ENCRYPTION_CLOSE_TAG}`;
}
