import { describeSignInError, SignInFailure } from '@/core/auth/SignInFailure';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';

/** For what a provider's sign-in throws. Only a blocked window is something that the user can mend. */
export function describeProviderFailure(error: unknown, fallback: string): string {
  if (error instanceof SignInFailure) return describeSignInError(error, translate);
  logWarning('SignIn', 'The sign-in with a provider failed', error);
  return fallback;
}
