import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconFolder } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

export function NoFolders() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View style={styles.notice}>
      <View style={[styles.circle, { backgroundColor: colors.border }]}>
        <IconFolder size={26} color={colors.iconMuted} />
      </View>
      <AppText variant="title" style={styles.text}>
        {t('common.chat.settings.folder.emptyTitle')}
      </AppText>
      <AppText variant="caption" color={colors.textMuted} style={styles.text}>
        {t('common.chat.settings.folder.emptySubtitle')}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: 'center', gap: spacing.sm, padding: spacing.lg },
  circle: { padding: spacing.lg, borderRadius: radius.pill },
  text: { textAlign: 'center' },
});
