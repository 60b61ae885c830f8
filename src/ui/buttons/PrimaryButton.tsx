import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import type { AppTheme } from '@/theme/appTheme';
import { fixedColors, shadows } from '@/theme/fixedColors';
import { opacity, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

export type ButtonVariant = 'primary' | 'secondary' | 'danger' | 'premium' | 'ghost';

type Props = {
  children: ReactNode;
  onPress?: () => void;
  variant?: ButtonVariant;
  disabled?: boolean;
  loading?: boolean;
  /** Only where the visible label doesn't say enough. */
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

function variantLook({ colors }: AppTheme, variant: ButtonVariant): { frame: ViewStyle; label: string } {
  const filled = (color: string) => ({ backgroundColor: color, borderColor: color });
  switch (variant) {
    case 'primary':
      return { frame: filled(colors.primary), label: fixedColors.white };
    case 'premium':
      return { frame: { ...filled(colors.accent), boxShadow: shadows.premium }, label: fixedColors.white };
    case 'danger':
      return { frame: filled(colors.error), label: fixedColors.white };
    case 'secondary':
      return { frame: { backgroundColor: colors.backgroundAlt, borderColor: colors.border }, label: colors.text };
    default:
      return { frame: { borderColor: colors.border }, label: colors.text };
  }
}

export function PrimaryButton({
  children,
  onPress,
  variant = 'primary',
  disabled = false,
  loading = false,
  accessibilityLabel,
  style,
  testID,
}: Props) {
  const look = variantLook(useTheme(), variant);
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      aria-busy={loading}
      disabled={disabled || loading}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.button,
        look.frame,
        pressed && styles.pressed,
        disabled && styles.disabled,
        style,
      ]}
    >
      {loading && <ActivityIndicator aria-hidden size="small" color={look.label} />}
      <AppText color={look.label} style={styles.label}>
        {children}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    borderRadius: 14,
    borderWidth: StyleSheet.hairlineWidth,
  },
  label: { flexShrink: 1, fontWeight: '700', textAlign: 'center' },
  pressed: { opacity: opacity.pressed },
  disabled: { opacity: opacity.disabled },
});
