import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { usePressProps } from '@/ui/buttons/usePressProps';
import type { IconComponent } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = {
  icon: IconComponent;
  label: string;
  accessibilityLabel?: string;
  busy: boolean;
  disabled?: boolean;
  highlighted?: boolean;
  onPress: () => void;
};

/** The composer's lesser actions: enhancing the prompt and picking a frame. */
export function OutlineButton({
  icon: Icon,
  label,
  accessibilityLabel,
  busy,
  disabled = false,
  highlighted,
  onPress,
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
      {...usePressProps(disabled || busy, onPress)}
      style={({ pressed }) => [styles.button, tint, pressed && styles.pressed, disabled && styles.disabled]}
    >
      {busy ? (
        <ActivityIndicator aria-hidden size="small" color={colors.primary} />
      ) : (
        <Icon size={18} color={colors.primary} />
      )}
      <AppText style={styles.label}>{label}</AppText>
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
  pressed: { opacity: opacity.pressed },
  disabled: { opacity: opacity.disabled },
});
