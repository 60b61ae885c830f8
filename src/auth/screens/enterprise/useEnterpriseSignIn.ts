import { completeProviderSignIn } from '@/auth/screens/providers/completeProviderSignIn';
import { useAuth } from '@/auth/useAuth';
import type { EnterpriseMatch } from '@/core/auth/enterpriseDomains';
import { useTranslation } from '@/i18n/useTranslation';
import { useAction } from '@/ui/useAction';

/** For an organisation without an identity provider: opens the enterprise screen, filled in. */
type Navigate = (route: { pathname: '/(auth)/login-enterprise'; params: { domain: string; email: string } }) => void;

/** Redirects an organisation's user from the log-in or registration form to their own sign-in. */
export function useEnterpriseSignIn(typedEmail: string, navigate: Navigate) {
  const { t, language } = useTranslation();
  const { signInWithEnterpriseIdp } = useAuth();
  return useAction(
    async ({ instanceDomain, identityProvider: idpHint }: EnterpriseMatch) => {
      const email = typedEmail.trim();
      if (!idpHint)
        return navigate({ pathname: '/(auth)/login-enterprise', params: { domain: instanceDomain, email } });
      const signIn = signInWithEnterpriseIdp({ instanceDomain, email, idpHint, locale: language });
      await completeProviderSignIn(signIn, t('common.mobileAuth.enterpriseDetect.error'));
    },
    'common.mobileAuth.enterpriseDetect.error',
    { mayFailUnseen: true },
  );
}
