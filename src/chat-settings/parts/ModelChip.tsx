import { StyleSheet, View } from 'react-native';
import { radius, spacing, typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

type Props = { label: string; tone?: 'neutral' | 'primary' | 'warning' };

export function ModelChip({ label, tone = 'neutral' }: Props) {
  const { colors } = useTheme();
  const { fill, text } = {
    neutral: { fill: colors.cardMuted, text: colors.textMuted },
    primary: { fill: colors.primarySoft, text: colors.link },
    warning: { fill: colors.warningSoft, text: colors.warning },
  }[tone];
  return (
    <View style={[styles.chip, { backgroundColor: fill, borderColor: colors.border }]}>
      <AppText color={text} numberOfLines={1} style={styles.label}>
        {label}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    maxWidth: 120,
    paddingHorizontal: spacing.sm,
    paddingVertical: 2,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  label: { fontSize: typography.tiny, fontWeight: '600' },
});
