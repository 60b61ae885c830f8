import { StyleSheet, View } from 'react-native';
import { AUTH_ENTRY_DIVIDER_ROW_MIN_HEIGHT } from '@/auth/screens/layout/authEntryLayout';
import { useTranslation } from '@/i18n/useTranslation';
import { authFontSizes } from '@/theme/authEntryDetails';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

export function OrDivider({ above, below }: { above: number; below: number }) {
  const { t } = useTranslation();
  const ae = useTheme().colors.authEntry;
  const line = <View style={[styles.line, { backgroundColor: ae.dividerLine }]} />;
  return (
    <View style={[styles.row, { marginTop: above, marginBottom: below }]}>
      {line}
      <AppText color={ae.dividerOr} style={styles.word}>
        {t('common.mobileAuth.entry.or')}
      </AppText>
      {line}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  line: { flex: 1, height: StyleSheet.hairlineWidth },
  word: {
    fontSize: authFontSizes.divider,
    lineHeight: AUTH_ENTRY_DIVIDER_ROW_MIN_HEIGHT,
    fontWeight: '700',
    textTransform: 'lowercase',
  },
});
