import { createListeners } from '@/api/listeners';
import { isLoopTripped, pruneAndAppend } from '@/core/auth/authLoop';
import type { SignedOutReason } from '@/core/auth/types';
import { clearAuthClientId, hasLeftSession, saveTokens } from './tokenStore';

export type SessionEvent = { type: 'forcedLogout'; reason: SignedOutReason };

const sessionEvents = createListeners<SessionEvent>();
let recentLogouts: number[] = [];
let logoutInFlight: Promise<void> | undefined;

export const subscribeSessionEvents = sessionEvents.add;

/** Records a forced logout and returns whether there have been enough to count as a loop. */
export function recordForcedLogout(now = Date.now()): boolean {
  recentLogouts = pruneAndAppend(recentLogouts, now);
  return isLoopTripped(recentLogouts, now);
}

export function resetAuthLoopBreaker(): void {
  recentLogouts = [];
}

async function endSession(): Promise<void> {
  if (hasLeftSession()) return;
  // The portal's address stays, so that the user signs in again where they were.
  await saveTokens(null);
  await clearAuthClientId();
  sessionEvents.emit({ type: 'forcedLogout', reason: recordForcedLogout() ? 'authLoop' : 'sessionExpired' });
}

/**
 * Ends a session that the server no longer accepts. Calls that arrive while it runs share the run.
 * In answer to a request use the `forceLogout` of `bindSession`, which spares a newer session.
 */
export function forceLogout(): Promise<void> {
  logoutInFlight ??= endSession().finally(() => {
    logoutInFlight = undefined;
  });
  return logoutInFlight;
}
