import { router } from 'expo-router';
import { useState } from 'react';
import { resendVerificationEmail } from '@/auth/flows/registration';
import { useEnterpriseDetection } from '@/auth/screens/enterprise/useEnterpriseDetection';
import { useEnterpriseSignIn } from '@/auth/screens/enterprise/useEnterpriseSignIn';
import { useAuth } from '@/auth/useAuth';
import { readOneTimeCode, validateEmail } from '@/core/auth/formRules';
import type { DirectLoginOutcome } from '@/core/auth/types';
import { useTranslation } from '@/i18n/useTranslation';
import { logWarning } from '@/platform/log';
import { describeLoginOutcome, type LoginFeedback } from './describeLoginOutcome';

export function useDirectLogin() {
  const { t } = useTranslation();
  const { isLoading, signIn, signInWithPassword } = useAuth();
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  /** Null until the account asks for one. */
  const [code, setCode] = useState<string | null>(null);
  const [feedback, setFeedback] = useState<LoginFeedback>({});
  const [isSubmitting, setIsSubmitting] = useState(false);
  const [isResending, setIsResending] = useState(false);
  const amendFeedback = (change: LoginFeedback) => setFeedback((was) => ({ ...was, ...change }));

  const { match, checkNow, checkWhenListed } = useEnterpriseDetection(email);
  const enterprise = useEnterpriseSignIn({
    email,
    onStart: () => setFeedback({}),
    onFailure: (error) => amendFeedback({ error }),
    navigate: (route) => router.push(route),
  });
  const isBusy = isSubmitting || enterprise.isRunning || isLoading;

  async function submit() {
    if (isBusy) return;
    // A password manager fills and sends faster than the detection follows, and an organisation's
    // password is not for the public portal.
    const organisation = checkNow();
    if (organisation) return enterprise.start(organisation);

    const emailError = validateEmail(email, t);
    const passwordError = password ? undefined : t('common.signup.registration.errors.passwordRequired');
    setFeedback({ emailError, passwordError });
    if (emailError || passwordError) return;

    setIsSubmitting(true);
    // The form then offers the organisation's sign-in, whose window a browser opens only within a tap.
    if (await checkWhenListed()) return setIsSubmitting(false);
    const outcome = await signInWithPassword({ email: email.trim(), password, otpCode: code || undefined }).catch(
      (error: unknown): DirectLoginOutcome => {
        logWarning('DirectLoginForm', 'The session could not be stored', error);
        return { kind: 'error' };
      },
    );
    if (outcome.kind === 'otpRequired') setCode((typed) => typed ?? '');
    amendFeedback(describeLoginOutcome(outcome, t));
    setIsSubmitting(false);
  }

  async function resendVerification() {
    if (!feedback.unverifiedEmail) return;
    setIsResending(true);
    amendFeedback({ error: undefined, info: undefined });
    try {
      await resendVerificationEmail(feedback.unverifiedEmail);
      amendFeedback({ info: t('common.signup.confirmEmail.resendSuccess') });
    } catch {
      amendFeedback({ error: t('common.signup.confirmEmail.resendFailed') });
    } finally {
      setIsResending(false);
    }
  }

  return {
    email,
    password,
    code,
    feedback,
    match,
    enterprise,
    isSubmitting,
    isResending,
    isBusy,
    changeEmail: (text: string) => {
      setEmail(text);
      setCode(null);
      setFeedback({});
    },
    changePassword: (text: string) => {
      setPassword(text);
      amendFeedback({ error: undefined });
    },
    changeCode: (text: string) => {
      setCode(readOneTimeCode(text));
      amendFeedback({ error: undefined });
    },
    checkEmail: checkNow,
    submit: () => void submit(),
    resendVerification: () => void resendVerification(),
    signInWithBrowser: () => void signIn(),
  };
}
