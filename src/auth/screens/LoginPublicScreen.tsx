import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { AuthErrorBanner } from './controls/authMessages';
import {
  approxAuthEntryProviderBlockHeight,
  DIRECT_LOGIN_FORM_EXTRA_HEIGHT,
  getHubTaglineCollisionHeight,
} from './layout/authEntryLayout';
import { HeadedActionPage } from './layout/HeadedActionPage';
import { SignedOutOnly } from './layout/SignedOutOnly';
import { Tagline } from './layout/Tagline';
import { DirectLoginForm } from './login/DirectLoginForm';
import { useFreshAuthError } from './login/useFreshAuthError';
import { AuthEntryPostPillSection } from './providers/AuthEntryPostPillSection';
import { useSocialAuthButtons } from './providers/useSocialAuthButtons';

export function LoginPublicScreen() {
  const { t } = useTranslation();
  const ae = useTheme().colors.authEntry;
  const social = useSocialAuthButtons();
  const error = useFreshAuthError();
  const providerBlockHeight = approxAuthEntryProviderBlockHeight(ae.pillMinHeight, Boolean(error));

  return (
    <SignedOutOnly>
      <HeadedActionPage
        onBack={() => router.replace('/(auth)/login')}
        heading={<Tagline>{t('common.signin.subtitle')}</Tagline>}
        revealsEnd={social.signingIn.error !== null}
        approxHeadingHeight={getHubTaglineCollisionHeight(ae)}
        approxActionHeight={providerBlockHeight + DIRECT_LOGIN_FORM_EXTRA_HEIGHT}
      >
        <AuthErrorBanner style={styles.banner}>{error}</AuthErrorBanner>
        <DirectLoginForm />
        <AuthEntryPostPillSection social={social} />
      </HeadedActionPage>
    </SignedOutOnly>
  );
}

const styles = StyleSheet.create({ banner: { marginBottom: 12 } });
