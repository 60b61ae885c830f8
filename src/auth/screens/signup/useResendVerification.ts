import { useState } from 'react';
import { resendVerificationEmail, ResendVerificationRequestError } from '@/auth/flows/registration';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';
import { useAction } from '@/ui/useAction';

function describeResendFailure(error: unknown): string {
  const status = error instanceof ResendVerificationRequestError ? error.status : undefined;
  if (status === 429) return translate('common.signup.confirmEmail.rateLimited');
  if (status === 404) return translate('common.signup.confirmEmail.noAccount');
  return failureText(error, translate('common.signup.confirmEmail.resendFailed'));
}

/** There is no cool-down here: the portal sets the limit. */
export function useResendVerification() {
  const { t } = useTranslation();
  const [sent, setSent] = useState<'alreadyVerified' | 'resendSuccess'>();
  const resending = useAction(
    async (email: string) => {
      setSent(undefined);
      const { alreadyVerified } = await resendVerificationEmail(email);
      setSent(alreadyVerified === true ? 'alreadyVerified' : 'resendSuccess');
    },
    describeResendFailure,
    { mayFailUnseen: true },
  );
  return { resending, info: sent && t(`common.signup.confirmEmail.${sent}`) };
}
