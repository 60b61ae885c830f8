import { useEffect, useState } from 'react';
import { fetchOAuthProviders } from '@/auth/flows/identityProviderSignIn';
import { useAuth } from '@/auth/useAuth';
import { orderEnabledProviders, SOCIAL_PROVIDER_LABELS, type SocialProviderId } from '@/core/auth/socialProviders';
import type { OAuthProviders } from '@/core/auth/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useAction } from '@/ui/useAction';
import { completeProviderSignIn } from './completeProviderSignIn';

export type SocialAuthButtons = ReturnType<typeof useSocialAuthButtons>;

export function useSocialAuthButtons() {
  const { t } = useTranslation();
  const { signInWithProvider } = useAuth();
  const [enabled, setEnabled] = useState<OAuthProviders | null>(null);
  useEffect(() => void fetchOAuthProviders().then(setEnabled), []);

  const signingIn = useAction(
    (provider: SocialProviderId) => {
      const failure = t('common.mobileAuth.social.error', { provider: SOCIAL_PROVIDER_LABELS[provider] });
      return completeProviderSignIn(signInWithProvider(provider), failure);
    },
    'common.mobileAuth.loginPublic.genericError',
    { mayFailUnseen: true },
  );

  return { providers: orderEnabledProviders(enabled), signingIn };
}
