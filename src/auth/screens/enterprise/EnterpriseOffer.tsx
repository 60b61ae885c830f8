import { StyleSheet, View } from 'react-native';
import { AuthNote } from '@/auth/screens/controls/authMessages';
import { AuthGradientPill, AuthSolidPill } from '@/auth/screens/controls/authPills';
import type { EnterpriseMatch } from '@/core/auth/enterpriseDomains';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';

type Props = {
  match: EnterpriseMatch;
  notice: 'notice' | 'signupNotice';
  loading: boolean;
  disabled?: boolean;
  onPress: (match: EnterpriseMatch) => void;
};

/** Says that the typed address belongs to an organisation, and offers its sign-in. */
export function EnterpriseOffer({ match, notice, loading, disabled, onPress }: Props) {
  const { t } = useTranslation();
  const ae = useTheme().colors.authEntry;
  const { displayName, identityProvider, identityProviderName } = match;
  const press = () => onPress(match);

  return (
    <View style={styles.block}>
      <AuthNote>{t(`common.mobileAuth.enterpriseDetect.${notice}`, { organization: displayName })}</AuthNote>
      {identityProvider ? (
        <AuthGradientPill loading={loading} disabled={disabled} onPress={press}>
          {identityProviderName ??
            t('common.mobileAuth.enterpriseDetect.signInWithIdp', { provider: identityProvider })}
        </AuthGradientPill>
      ) : (
        <AuthSolidPill backgroundColor={ae.enterpriseBackground} onPress={press}>
          {t('common.mobileAuth.enterpriseDetect.continueOn', { portal: displayName })}
        </AuthSolidPill>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ block: { gap: 10 } });
