import { useState } from 'react';
import { resendVerificationEmail, ResendVerificationRequestError } from '@/auth/flows/registration';
import { failureText } from '@/i18n/failureText';
import type { Translate } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';

function describeResendFailure(error: unknown, t: Translate): string {
  const status = error instanceof ResendVerificationRequestError ? error.status : undefined;
  if (status === 429) return t('common.signup.confirmEmail.rateLimited');
  if (status === 404) return t('common.signup.confirmEmail.noAccount');
  return failureText(error, t('common.signup.confirmEmail.resendFailed'));
}

/** There is no cool-down here: the portal sets the limit. */
export function useResendVerification() {
  const { t } = useTranslation();
  const [state, setState] = useState<{ isResending: boolean; info?: string; error?: string }>({ isResending: false });

  async function resend(email: string) {
    setState({ isResending: true });
    try {
      const { alreadyVerified } = await resendVerificationEmail(email);
      const text = alreadyVerified === true ? 'alreadyVerified' : 'resendSuccess';
      setState({ isResending: false, info: t(`common.signup.confirmEmail.${text}`) });
    } catch (error) {
      setState({ isResending: false, error: describeResendFailure(error, t) });
    }
  }

  return { ...state, resend };
}
