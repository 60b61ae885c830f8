import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { authFontSizes } from '@/theme/authEntryDetails';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { AuthGradientPill } from './controls/authPills';
import { approxAuthEntryProviderBlockHeight } from './layout/authEntryLayout';
import { HeadedActionPage } from './layout/HeadedActionPage';
import { SignedOutOnly } from './layout/SignedOutOnly';
import { Tagline } from './layout/Tagline';
import { AuthEntryPostPillSection } from './providers/AuthEntryPostPillSection';
import { useSocialAuthButtons } from './providers/useSocialAuthButtons';

const SUBTITLE_GAP = 6;
const SUBTITLE_LINE_HEIGHT = 22;

export function SignupEntryScreen() {
  const { t } = useTranslation();
  const ae = useTheme().colors.authEntry;
  const social = useSocialAuthButtons();
  return (
    <SignedOutOnly>
      <HeadedActionPage
        onBack={() => router.replace('/(auth)/login')}
        heading={
          <>
            <Tagline>{t('common.signup.instant.title')}</Tagline>
            <AppText color={ae.secondaryTextColor} style={styles.subtitle}>
              {t('common.signup.instant.subtitle')}
            </AppText>
          </>
        }
        revealsEnd={social.signingIn.error !== null}
        approxHeadingHeight={ae.taglineMarginTop + ae.taglineLineHeight + SUBTITLE_GAP + SUBTITLE_LINE_HEIGHT}
        approxActionHeight={approxAuthEntryProviderBlockHeight(ae.pillMinHeight, false)}
      >
        <AuthGradientPill onPress={() => router.push('/(auth)/signup')}>
          {t('common.signup.instant.emailSignup')}
        </AuthGradientPill>
        <AuthEntryPostPillSection social={social} />
      </HeadedActionPage>
    </SignedOutOnly>
  );
}

const styles = StyleSheet.create({
  subtitle: {
    marginTop: SUBTITLE_GAP,
    fontSize: authFontSizes.subtitle,
    lineHeight: SUBTITLE_LINE_HEIGHT,
    textAlign: 'center',
  },
});
