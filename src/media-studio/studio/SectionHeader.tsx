import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

export function SectionHeader({ title, subtitle }: { title: string; subtitle?: string }) {
  const { colors } = useTheme();
  return (
    <View style={styles.header}>
      <AppText variant="title" role="heading" aria-level={2} style={styles.title}>
        {title}
      </AppText>
      {subtitle ? (
        <AppText variant="caption" color={colors.textMuted}>
          {subtitle}
        </AppText>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ header: { gap: 2, marginTop: spacing.xs }, title: { fontWeight: '700' } });
