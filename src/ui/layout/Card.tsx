import { StyleSheet, View, type ViewProps } from 'react-native';
import { shadows } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';

export function Card({ style, ...rest }: ViewProps) {
  const { colors } = useTheme();
  return <View {...rest} style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }, style]} />;
}

const styles = StyleSheet.create({
  card: {
    gap: spacing.md,
    padding: spacing.lg,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: shadows.card,
  },
});
