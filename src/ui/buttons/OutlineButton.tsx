import { ActivityIndicator, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = {
  icon: IconComponent;
  label: string;
  accessibilityLabel?: string;
  /** Ignores presses and shows a spinner at its right. */
  busy?: boolean;
  disabled?: boolean;
  highlighted?: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
};

/** An outlined button with an icon, for an action that isn't the main one. */
export function OutlineButton({
  icon: Icon,
  label,
  accessibilityLabel,
  busy = false,
  disabled = false,
  highlighted,
  onPress,
  style,
}: Props) {
  const { colors } = useTheme();
  const tint = highlighted
    ? { backgroundColor: colors.primarySoft, borderColor: colors.primary }
    : { borderColor: colors.borderStrong };
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      aria-busy={busy}
      disabled={disabled || busy}
      onPress={onPress}
      style={({ pressed }) => [styles.button, tint, pressed && styles.pressed, disabled && styles.disabled, style]}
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
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  label: { flexShrink: 1, fontWeight: '600' },
  spinner: { marginLeft: 'auto' },
  pressed: { opacity: opacity.pressed },
  disabled: { opacity: opacity.disabled },
});
