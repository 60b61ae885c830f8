import { ApiError } from '@/api/client/ApiError';
import { asRecord, nonBlankText } from '@/core/values/narrow';
import { failureText } from '@/i18n/failureText';

/** The shortest text that says why: a portal's details go without the general error before them. */
export function formatActionError(error: unknown, fallback: string): string {
  const payload = error instanceof ApiError ? asRecord(error.payload) : undefined;
  return nonBlankText(payload?.details) ?? nonBlankText(payload?.error) ?? failureText(error, fallback);
}
