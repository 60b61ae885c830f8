import { StyleSheet, View } from 'react-native';
import { AuthOutlinePill, AuthSolidPill } from '@/auth/screens/controls/authPills';
import { AuthEntryPage } from '@/auth/screens/layout/AuthEntryPage';
import { Tagline } from '@/auth/screens/layout/Tagline';
import { useTranslation } from '@/i18n/useTranslation';
import { legibleTextColors } from '@/theme/authEntryDetails';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { BrimoraBrand } from '@/ui/artwork/BrimoraBrand';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconMail } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';
import { SignupFeedbackBanner } from './SignupFeedbackBanner';

type Props = {
  email: string;
  info?: string;
  error: string | null;
  isResending: boolean;
  onBack: () => void;
  onResend: () => void;
  onLogin: () => void;
};

/** The address is confirmed outside the app, by the link in the e-mail; this view never learns of it. */
export function SignupConfirmEmailView({ email, info, error, isResending, onBack, onResend, onLogin }: Props) {
  const { t } = useTranslation();
  const ae = useTheme().colors.authEntry;
  return (
    <AuthEntryPage onBack={onBack}>
      <View style={styles.column}>
        <BrimoraBrand />
        <Tagline>{t('common.signup.confirmEmail.heading')}</Tagline>
        <InstructionCard email={email} />
        {info || error ? (
          <View style={styles.feedback}>
            {info ? <SignupFeedbackBanner kind="success" message={info} /> : null}
            {error ? <SignupFeedbackBanner kind="error" message={error} /> : null}
          </View>
        ) : null}
        <View style={styles.buttons}>
          <AuthSolidPill backgroundColor={ae.signupBackground} loading={isResending} onPress={onResend}>
            {t(isResending ? 'common.signup.confirmEmail.resending' : 'common.signup.confirmEmail.resendButton')}
          </AuthSolidPill>
          <AuthOutlinePill onPress={onLogin}>{t('common.signup.confirmEmail.loginNow')}</AuthOutlinePill>
        </View>
      </View>
    </AuthEntryPage>
  );
}

function InstructionCard({ email }: { email: string }) {
  const { t } = useTranslation();
  const theme = useTheme();
  const { colors } = theme;
  const surface = { borderColor: colors.primary, backgroundColor: theme.isDark ? colors.card : colors.primarySoft };
  return (
    <View style={[styles.card, surface]}>
      <View style={styles.cardHeader}>
        <View style={[styles.badge, { backgroundColor: colors.primary }]}>
          <IconMail size={22} color={fixedColors.white} />
        </View>
        <AlertText variant="title" color={colors.textStrong} style={styles.cardTitle}>
          {t('common.signup.confirmEmail.cardTitle')}
        </AlertText>
      </View>
      <AppText style={styles.line}>
        {t('common.signup.confirmEmail.sentToPrefix')}{' '}
        <AppText color={legibleTextColors(theme).primary} style={[styles.line, styles.bold]}>
          {email}
        </AppText>
      </AppText>
      <AppText style={styles.line}>{t('common.signup.confirmEmail.verifyCtaHint')}</AppText>
      <AppText style={[styles.line, styles.bold]}>{t('common.signup.confirmEmail.checkSpam')}</AppText>
      <View style={[styles.rule, { backgroundColor: colors.primary }]} />
      <AppText variant="caption" color={colors.authEntry.secondaryTextColor} style={styles.afterword}>
        {t('common.signup.confirmEmail.afterVerify')}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: 480 },
  card: { marginTop: 20, gap: 14, padding: spacing.lg, borderRadius: radius.lg, borderWidth: 2 },
  cardHeader: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  badge: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radius.pill },
  cardTitle: { flex: 1, fontWeight: '700' },
  line: { lineHeight: 20 },
  bold: { fontWeight: '700' },
  rule: { height: StyleSheet.hairlineWidth },
  afterword: { textAlign: 'center' },
  feedback: { marginTop: 16, gap: 12 },
  buttons: { marginTop: 20, gap: 12 },
});
