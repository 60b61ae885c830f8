import type { DirectLoginOutcome } from '@/core/auth/types';
import type { Translate } from '@/i18n/translate';

/** The messages that the log-in form shows at one time. */
export type LoginFeedback = {
  emailError?: string;
  passwordError?: string;
  error?: string;
  info?: string;
  /** The address that still waits for its confirmation. */
  unverifiedEmail?: string;
  showsRecoveryHint?: boolean;
};

export function describeLoginOutcome(outcome: DirectLoginOutcome, t: Translate): LoginFeedback {
  switch (outcome.kind) {
    case 'success':
      return {};
    case 'otpRequired':
      return { info: t('common.mobileAuth.loginPublic.otpRequiredInfo') };
    case 'invalidOtp':
    case 'invalidCredentials':
      return { error: t(`common.mobileAuth.loginPublic.${outcome.kind}`) };
    case 'emailNotVerified':
      return { unverifiedEmail: outcome.email };
    case 'accountRecovery': {
      const text = outcome.recoveryEmailSent ? 'accountRecoverySent' : 'accountRecovery';
      return { info: t(`common.mobileAuth.loginPublic.${text}`), showsRecoveryHint: true };
    }
    case 'error':
      return { error: outcome.message || t('common.mobileAuth.loginPublic.genericError') };
  }
}
