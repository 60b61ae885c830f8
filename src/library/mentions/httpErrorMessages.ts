import { errorMessage } from '@/core/values/errors';
import { asRecord, trimmedText } from '@/core/values/narrow';

export function getHttpPayloadErrorMessage(payload: unknown, fallback: string): string {
  const { error, message } = asRecord(payload) ?? {};
  return trimmedText(error) ?? trimmedText(message) ?? fallback;
}

/** What the server said wins over what the HTTP client made of it. */
export function getHttpErrorMessage(error: unknown, fallback: string): string {
  const payload = asRecord(asRecord(error)?.response)?.data;
  return getHttpPayloadErrorMessage(payload, errorMessage(error, fallback));
}
