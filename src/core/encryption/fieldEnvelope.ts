/** An encrypted text field holds its payload between two tags, on one line, anywhere in the text. */

export const FIELD_ENCRYPTION_OPEN_TAG = '<PBKDF2>';

/** The opening tag alone decides: a damaged envelope must not be overwritten or shown either. */
export function holdsEncryptedText(text: unknown): boolean {
  return typeof text === 'string' && text.includes(FIELD_ENCRYPTION_OPEN_TAG);
}

/** A text for a title or a summary line, where an envelope would look like damage. */
export function withoutCiphertext(text: string, encryptedWord: string): string {
  return holdsEncryptedText(text) ? text.slice(0, text.indexOf(FIELD_ENCRYPTION_OPEN_TAG)) + encryptedWord : text;
}
