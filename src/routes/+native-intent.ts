import { isKnownAuthCallbackUrl } from '@/core/auth/authCallback';

/**
 * Sign-in callbacks carry tokens and belong to the window that waits for them. As routes they would land in
 * the navigation state, so they lead nowhere; one that starts the app leads to its ordinary start.
 */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }): string | null {
  if (!isKnownAuthCallbackUrl(path)) return path;
  return initial ? '/' : null;
}
