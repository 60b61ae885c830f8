export const COMPLETE_RECONCILE_MAX_ATTEMPTS = 8;

export function computeSaveVerificationDelayMs(attempt: number, baseMs = 200): number {
  return baseMs * 1.5 ** attempt;
}

/** The length of the completion check. Before it has passed, no message or answer is reported as missing. */
export const COMPLETION_CHECK_MS = 6400;
