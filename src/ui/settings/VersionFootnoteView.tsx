import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

type Props = {
  /** The portal's version. */
  headline: string | null;
  /** The app's version and build, and the portal's commit. */
  diagnostic: string | null;
};

/** What a user quotes to support. */
export function VersionFootnoteView({ headline, diagnostic }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  if (!headline && !diagnostic) return null;
  return (
    <View style={styles.column}>
      {headline ? (
        <AppText selectable variant="caption">
          {t('common.mobileSettings.about.version', { version: headline })}
        </AppText>
      ) : null}
      {diagnostic ? (
        <AppText selectable variant="caption" color={colors.textMuted}>
          {t('common.mobileSettings.about.build', { build: diagnostic })}
        </AppText>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ column: { alignItems: 'center', gap: 2, paddingVertical: spacing.md } });
