import { describeSignInError, SignInFailure } from '@/core/auth/SignInFailure';
import type { IdpSignInResult } from '@/core/auth/types';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';

/** Turns what went wrong with a provider's sign-in into a text. Only a blocked window is something the user can fix. */
export async function completeProviderSignIn(signIn: Promise<IdpSignInResult>, failure: string): Promise<void> {
  const { status } = await signIn.catch((error: unknown) => {
    if (error instanceof SignInFailure) throw new Error(describeSignInError(error, translate));
    logWarning('SignIn', 'The sign-in with a provider failed', error);
    throw new Error(failure);
  });
  if (status === 'error') throw new Error(failure);
}
