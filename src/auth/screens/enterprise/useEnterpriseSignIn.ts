import { useState } from 'react';
import { describeProviderFailure } from '@/auth/screens/providers/describeProviderFailure';
import { useAuth } from '@/auth/useAuth';
import type { EnterpriseMatch } from '@/core/auth/enterpriseDomains';
import { useTranslation } from '@/i18n/useTranslation';

type Options = {
  email: string;
  onStart: () => void;
  onFailure: (message: string) => void;
  /** For an organisation without an identity provider: opens the enterprise screen, filled in. */
  navigate: (route: { pathname: '/(auth)/login-enterprise'; params: { domain: string; email: string } }) => void;
};

/** Redirects an organisation's user from the log-in or registration form to their own sign-in. */
export function useEnterpriseSignIn({ email: typedEmail, onStart, onFailure, navigate }: Options) {
  const { t, language } = useTranslation();
  const { signInWithEnterpriseIdp } = useAuth();
  const [isRunning, setIsRunning] = useState(false);

  async function start({ instanceDomain, identityProvider }: EnterpriseMatch) {
    if (isRunning) return;
    const email = typedEmail.trim();
    if (!identityProvider) {
      navigate({ pathname: '/(auth)/login-enterprise', params: { domain: instanceDomain, email } });
      return;
    }

    const failure = t('common.mobileAuth.enterpriseDetect.error');
    setIsRunning(true);
    onStart();
    try {
      const result = await signInWithEnterpriseIdp({
        instanceDomain,
        email,
        idpHint: identityProvider,
        locale: language,
      });
      if (result.status === 'error') onFailure(failure);
    } catch (error) {
      onFailure(describeProviderFailure(error, failure));
    } finally {
      setIsRunning(false);
    }
  }

  return { isRunning, start };
}
