import type { QueryClient } from '@tanstack/react-query';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { deleteSession } from '@/api/session/tokenStore';

/** What is left to do after a forced logout, which has deleted the tokens itself. */
export function clearSessionCaches(cache: QueryClient): void {
  void runSessionEndCleanups();
  cache.clear();
}

/** The user's own sign-out. Preferences and unsent texts stay on the device, for the same person's return. */
export async function performSignOut(cache: QueryClient): Promise<void> {
  void runSessionEndCleanups();
  await deleteSession();
  cache.clear();
}
