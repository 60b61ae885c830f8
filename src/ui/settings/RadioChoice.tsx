import type { ReactNode } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { opacity, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Pressable } from '@/ui/press/Pressable';

/** What the single-choice widgets take beside their options. */
export type ChoiceProps<Value extends string> = {
  selected?: Value | null;
  /** Also called for the option that is already checked. */
  onSelect: (value: Value) => void;
  disabled?: boolean;
  /** What is being chosen. */
  accessibilityLabel?: string;
};

type Props = {
  checked: boolean;
  disabled: boolean;
  onPress: () => void;
  /** Only where the visible label doesn't say enough. */
  accessibilityLabel?: string;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
};

// A chip of 36 points takes taps in 44.
const TOUCH_ROOM = { top: spacing.xs, bottom: spacing.xs };

/** One option of a single choice, tinted when it is checked. */
export function RadioChoice({ checked, disabled, onPress, accessibilityLabel, style, children }: Props) {
  const { colors } = useTheme();
  const tint = checked
    ? { backgroundColor: colors.primarySoft, borderColor: colors.primary }
    : { backgroundColor: colors.card, borderColor: colors.border };
  return (
    <Pressable
      role="radio"
      aria-checked={checked}
      aria-label={accessibilityLabel}
      disabled={disabled}
      hitSlop={TOUCH_ROOM}
      onPress={onPress}
      style={({ pressed }) => [styles.choice, tint, style, pressed && styles.pressed, disabled && styles.disabled]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  choice: { borderWidth: StyleSheet.hairlineWidth },
  pressed: { opacity: opacity.pressed },
  disabled: { opacity: opacity.disabled },
});
