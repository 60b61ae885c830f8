import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { useAuth } from '@/auth/useAuth';
import { normalizeEnterprisePortalUrl } from '@/core/auth/enterpriseDomains';
import { asText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { IconWorld } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { Card } from '@/ui/layout/Card';
import { AuthErrorBanner } from './controls/authMessages';
import { AuthShell } from './enterprise/AuthShell';
import { useEnterpriseDetection } from './enterprise/useEnterpriseDetection';
import { SignedOutOnly } from './layout/SignedOutOnly';
import { useFreshAuthError } from './login/useFreshAuthError';

/** Anybody can write a link with an address and a portal, so both count only when the public portal's list agrees. */
function useDetectedPortal() {
  const params = useLocalSearchParams();
  const [domain = '', email = ''] = [asText(params.domain), asText(params.email)];
  const { match } = useEnterpriseDetection(email, 0);
  return match?.instanceDomain === domain ? { domain, email } : undefined;
}

/** Signs in through the browser at the portal whose address is typed, or handed over by a form. */
export function LoginEnterpriseScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { isLoading, signIn } = useAuth();
  const error = useFreshAuthError();
  const detected = useDetectedPortal();
  const [typed, setTyped] = useState<string>();
  const [isRefused, setIsRefused] = useState(false);
  const address = typed ?? detected?.domain ?? '';
  const hint =
    address === detected?.domain ? t('common.mobileAuth.loginEnterprise.prefilledHint', detected) : undefined;

  function submit() {
    if (isLoading) return;
    const portal = normalizeEnterprisePortalUrl(address);
    setIsRefused(!portal);
    if (portal) void signIn(portal);
  }

  return (
    <SignedOutOnly>
      <AuthShell
        title={t('common.mobileAuth.loginEnterprise.title')}
        subtitle={t('common.mobileAuth.loginEnterprise.subtitle')}
        onBack={() => router.replace('/(auth)/login')}
      >
        <Card>
          <AuthErrorBanner>{error}</AuthErrorBanner>
          <TextField
            label={t('common.mobileAuth.loginEnterprise.portalLabel')}
            placeholder={t('common.mobileAuth.loginEnterprise.portalPlaceholder')}
            leading={<IconWorld size={20} color={colors.input.icon} />}
            error={isRefused ? t('common.mobileAuth.loginEnterprise.portalRequired') : null}
            helpText={hint}
            autoCapitalize="none"
            autoCorrect={false}
            returnKeyType="go"
            blurOnSubmit={false}
            value={address}
            onChangeText={(text) => {
              setTyped(text);
              setIsRefused(false);
            }}
            onSubmitEditing={submit}
          />
          <PrimaryButton loading={isLoading} onPress={submit}>
            {t('common.mobileAuth.loginEnterprise.submit')}
          </PrimaryButton>
          <PrimaryButton variant="ghost" disabled={isLoading} onPress={() => router.replace('/(auth)/login-public')}>
            {t('common.mobileAuth.loginEnterprise.publicSignIn')}
          </PrimaryButton>
        </Card>
      </AuthShell>
    </SignedOutOnly>
  );
}
