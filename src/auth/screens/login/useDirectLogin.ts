import { router } from 'expo-router';
import { useState } from 'react';
import { resendVerificationEmail } from '@/auth/flows/registration';
import { useEnterpriseDetection } from '@/auth/screens/enterprise/useEnterpriseDetection';
import { useEnterpriseSignIn } from '@/auth/screens/enterprise/useEnterpriseSignIn';
import { useAuth } from '@/auth/useAuth';
import { readOneTimeCode, validateEmail } from '@/core/auth/formRules';
import { describeSignInError, SignInFailure } from '@/core/auth/SignInFailure';
import type { DirectLoginOutcome } from '@/core/auth/types';
import { useTranslation } from '@/i18n/useTranslation';
import { logWarning } from '@/platform/log';
import { useAction } from '@/ui/useAction';
import { describeLoginOutcome, type LoginFeedback } from './describeLoginOutcome';

export function useDirectLogin() {
  const { t } = useTranslation();
  const { isLoading, signIn, signInWithPassword } = useAuth();
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  /** Null until the account asks for one. */
  const [code, setCode] = useState<string | null>(null);
  const [feedback, setFeedback] = useState<LoginFeedback>({});
  const amendFeedback = (change: LoginFeedback) => setFeedback((was) => ({ ...was, ...change }));

  const { match, checkNow, checkWhenListed } = useEnterpriseDetection(email);
  const enterprise = useEnterpriseSignIn(email, (route) => router.push(route));

  const submitting = useAction(
    async () => {
      // The form then offers the organisation's sign-in, whose window a browser opens only within a tap.
      if (await checkWhenListed()) return;
      const outcome = await signInWithPassword({ email: email.trim(), password, otpCode: code || undefined }).catch(
        (error: unknown): DirectLoginOutcome => {
          if (error instanceof SignInFailure) throw new Error(describeSignInError(error, t));
          logWarning('DirectLoginForm', 'The session could not be stored', error);
          return { kind: 'error' };
        },
      );
      if (outcome.kind === 'otpRequired') setCode((typed) => typed ?? '');
      amendFeedback(describeLoginOutcome(outcome, t));
    },
    'common.mobileAuth.loginPublic.genericError',
    { mayFailUnseen: true },
  );

  const resending = useAction(
    async (address: string) => {
      amendFeedback({ error: undefined, info: undefined });
      await resendVerificationEmail(address);
      amendFeedback({ info: t('common.signup.confirmEmail.resendSuccess') });
    },
    () => t('common.signup.confirmEmail.resendFailed'),
    { mayFailUnseen: true },
  );

  const isBusy = submitting.busy || enterprise.busy || isLoading;
  const actions = [submitting, enterprise, resending];

  function clearErrors() {
    amendFeedback({ error: undefined });
    actions.forEach((action) => action.clearError());
  }

  function submit() {
    if (isBusy) return;
    clearErrors();
    // A password manager fills and sends faster than the detection follows, and an organisation's
    // password is not for the public portal.
    const organisation = checkNow();
    if (organisation) {
      setFeedback({});
      enterprise.run(organisation);
      return;
    }
    const emailError = validateEmail(email, t);
    const passwordError = password ? undefined : t('common.signup.registration.errors.passwordRequired');
    setFeedback({ emailError, passwordError });
    if (!emailError && !passwordError) submitting.run();
  }

  return {
    email,
    password,
    code,
    feedback: { ...feedback, error: feedback.error ?? actions.find(({ error }) => error)?.error ?? undefined },
    match,
    isAtOrganisation: enterprise.busy,
    isSubmitting: submitting.busy,
    isResending: resending.busy,
    isBusy,
    changeEmail: (text: string) => {
      setEmail(text);
      setCode(null);
      clearErrors();
      setFeedback({});
    },
    changePassword: (text: string) => {
      setPassword(text);
      clearErrors();
    },
    changeCode: (text: string) => {
      setCode(readOneTimeCode(text));
      clearErrors();
    },
    checkEmail: checkNow,
    submit,
    resendVerification: () => feedback.unverifiedEmail && resending.run(feedback.unverifiedEmail),
    signInWithBrowser: () => void signIn(),
  };
}
