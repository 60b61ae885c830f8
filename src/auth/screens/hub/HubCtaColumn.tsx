import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { AuthNote } from '@/auth/screens/controls/authMessages';
import { AuthOutlinePill, AuthSolidPill } from '@/auth/screens/controls/authPills';
import { OrDivider } from '@/auth/screens/controls/OrDivider';
import {
  HUB_GAP_AFTER_DIVIDER,
  HUB_GAP_ENTERPRISE_TO_LOGIN,
  HUB_GAP_SIGNUP_TO_DIVIDER,
} from '@/auth/screens/layout/authEntryLayout';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';

export function HubCtaColumn({ ctaWidth, signedOutText }: { ctaWidth: number; signedOutText: string | null }) {
  const { t } = useTranslation();
  const ae = useTheme().colors.authEntry;
  return (
    <View style={{ width: ctaWidth }}>
      <AuthNote style={styles.notice}>{signedOutText}</AuthNote>
      <AuthSolidPill backgroundColor={ae.signupBackground} onPress={() => router.push('/(auth)/signup-entry')}>
        {t('common.signin.signUpLink')}
      </AuthSolidPill>
      <OrDivider above={HUB_GAP_SIGNUP_TO_DIVIDER} below={HUB_GAP_AFTER_DIVIDER} />
      <View style={styles.signIns}>
        <AuthSolidPill
          backgroundColor={ae.enterpriseBackground}
          onPress={() => router.push('/(auth)/login-enterprise')}
        >
          {t('common.mobileAuth.entry.enterprise')}
        </AuthSolidPill>
        <AuthOutlinePill onPress={() => router.push('/(auth)/login-public')}>
          {t('common.mobileAuth.entry.login')}
        </AuthOutlinePill>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { marginBottom: 14 },
  signIns: { gap: HUB_GAP_ENTERPRISE_TO_LOGIN },
});
