import type { QueryClient } from '@tanstack/react-query';
import { deleteSession } from '@/api/session/tokenStore';

/** What is left to do after a forced logout, which has deleted the tokens and run the cleanups itself. */
export function clearSessionCaches(cache: QueryClient): void {
  cache.clear();
}

/** The user's own sign-out. Preferences and unsent texts stay on the device, for the same person's return. */
export async function performSignOut(cache: QueryClient): Promise<void> {
  await deleteSession();
  cache.clear();
}
