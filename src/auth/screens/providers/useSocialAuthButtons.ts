import { useEffect, useState } from 'react';
import { fetchOAuthProviders } from '@/auth/flows/identityProviderSignIn';
import { useAuth } from '@/auth/useAuth';
import { orderEnabledProviders, SOCIAL_PROVIDER_LABELS, type SocialProviderId } from '@/core/auth/socialProviders';
import type { OAuthProviders } from '@/core/auth/types';
import { useTranslation } from '@/i18n/useTranslation';
import { describeProviderFailure } from './describeProviderFailure';

export type SocialAuthButtons = {
  providers: SocialProviderId[];
  busyProvider: SocialProviderId | null;
  socialError: string | null;
  clearSocialError: () => void;
  onProviderPress: (provider: SocialProviderId) => Promise<void>;
};

export function useSocialAuthButtons(): SocialAuthButtons {
  const { t } = useTranslation();
  const { signInWithProvider } = useAuth();
  const [enabled, setEnabled] = useState<OAuthProviders | null>(null);
  const [busyProvider, setBusyProvider] = useState<SocialProviderId | null>(null);
  const [socialError, setSocialError] = useState<string | null>(null);

  useEffect(() => void fetchOAuthProviders().then(setEnabled), []);

  async function onProviderPress(provider: SocialProviderId) {
    if (busyProvider) return;
    const failure = t('common.mobileAuth.social.error', { provider: SOCIAL_PROVIDER_LABELS[provider] });
    setSocialError(null);
    setBusyProvider(provider);
    try {
      const { status } = await signInWithProvider(provider);
      if (status === 'error') setSocialError(failure);
    } catch (error) {
      setSocialError(describeProviderFailure(error, failure));
    } finally {
      setBusyProvider(null);
    }
  }

  return {
    providers: orderEnabledProviders(enabled),
    busyProvider,
    socialError,
    clearSocialError: () => setSocialError(null),
    onProviderPress,
  };
}
