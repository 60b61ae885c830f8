import { describeSignInError, SignInFailure } from '@/core/auth/SignInFailure';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';

/** Returns the text for an error from a provider's sign-in. Only a blocked window is something the user can fix. */
export function describeProviderFailure(error: unknown, fallback: string): string {
  if (error instanceof SignInFailure) return describeSignInError(error, translate);
  logWarning('SignIn', 'The sign-in with a provider failed', error);
  return fallback;
}
