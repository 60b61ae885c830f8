import { errorMessage } from '@/core/values/errors';

/**
 * Reports a background failure behind the caller's tag, as in `logWarning('ChatScreen', 'Parking failed', error)`.
 * Of an error only the message is written: its payload may hold tokens or what somebody typed.
 */
export function logWarning(tag: string, message: string, error?: unknown): void {
  const cause = error === undefined ? '' : `: ${errorMessage(error, 'unknown error')}`;
  // oxlint-disable-next-line no-console -- the only place where the app logs
  console.warn(`[${tag}] ${message}${cause}`);
}
