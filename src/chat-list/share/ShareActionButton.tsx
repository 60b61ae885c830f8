import { ActivityIndicator, Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = { icon: IconComponent; label: string; busy?: boolean; onPress: () => void; style?: StyleProp<ViewStyle> };

/** An outlined button with an icon. While busy it is disabled and shows a spinner at its right. */
export function ShareActionButton({ icon: Icon, label, busy = false, onPress, style }: Props) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { borderColor: colors.borderStrong },
        (pressed || busy) && styles.dimmed,
        style,
      ]}
    >
      <Icon size={18} color={colors.primary} />
      <AppText style={styles.label}>{label}</AppText>
      {busy && <ActivityIndicator aria-hidden size="small" color={colors.primary} style={styles.spinner} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  label: { flexShrink: 1, fontWeight: '600' },
  spinner: { marginLeft: 'auto' },
  dimmed: { opacity: opacity.pressed },
});
