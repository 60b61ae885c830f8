import { StyleSheet, View } from 'react-native';
import { LegalLink } from '@/auth/screens/controls/authLinks';
import { AuthErrorText } from '@/auth/screens/controls/authMessages';
import { OrDivider } from '@/auth/screens/controls/OrDivider';
import {
  GAP_AFTER_CONTINUE,
  GAP_AFTER_DIVIDER,
  GAP_AFTER_PILL,
  GAP_BEFORE_LEGAL,
} from '@/auth/screens/layout/authEntryLayout';
import { useTranslation } from '@/i18n/useTranslation';
import { authFontSizes } from '@/theme/authEntryDetails';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { AuthEntrySocialGrid } from './AuthEntrySocialGrid';
import type { SocialAuthButtons } from './useSocialAuthButtons';

/** What follows the main button of an action column: the social providers and the legal footer. */
export function AuthEntryPostPillSection({ social }: { social: SocialAuthButtons }) {
  const { t } = useTranslation();
  const ae = useTheme().colors.authEntry;
  return (
    <View>
      {social.providers.length > 0 && (
        <>
          <OrDivider above={GAP_AFTER_PILL} below={GAP_AFTER_DIVIDER} />
          <AppText color={ae.secondaryTextColor} style={styles.continueWith}>
            {t('common.mobileAuth.loginPublic.continueWith')}
          </AppText>
          <AuthEntrySocialGrid social={social} />
          <AuthErrorText style={styles.error}>{social.signingIn.error}</AuthErrorText>
        </>
      )}
      <AuthEntryLegalFooter />
    </View>
  );
}

function AuthEntryLegalFooter() {
  const { t } = useTranslation();
  const ae = useTheme().colors.authEntry;
  return (
    <AppText color={ae.legalTextColor} style={styles.legal}>
      {t('common.mobileAuth.loginPublic.legalPrefix')} <LegalLink page="termsOfUse" />{' '}
      {t('common.mobileAuth.loginPublic.legalAnd')} {t('common.mobileAuth.loginPublic.usagePolicy')}{' '}
      {t('common.mobileAuth.loginPublic.legalAcknowledge')} <LegalLink page="privacyPolicy" />.
    </AppText>
  );
}

const styles = StyleSheet.create({
  continueWith: { marginBottom: GAP_AFTER_CONTINUE, fontSize: authFontSizes.subtitle, fontWeight: '600' },
  error: { marginTop: 10 },
  legal: { marginTop: GAP_BEFORE_LEGAL, fontSize: authFontSizes.legal, lineHeight: 16, textAlign: 'center' },
});
