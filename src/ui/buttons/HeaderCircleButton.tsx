import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { HEADER_CIRCLE_BUTTON_SIZE } from '@/ui/layout/layoutRules';
import { Pressable, type PressableProps } from '@/ui/press/Pressable';

type Props = Pick<PressableProps, 'repeats'> & {
  accessibilityLabel: string;
  onPress: () => void;
  disabled?: boolean;
  children: ReactNode;
};

export function HeaderCircleButton({ accessibilityLabel, onPress, repeats, disabled = false, children }: Props) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      repeats={repeats}
      disabled={disabled}
      hitSlop={spacing.xs}
      onPress={onPress}
      style={({ pressed }) => [
        styles.circle,
        { backgroundColor: colors.cardMuted, borderColor: colors.border },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  circle: {
    width: HEADER_CIRCLE_BUTTON_SIZE,
    height: HEADER_CIRCLE_BUTTON_SIZE,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: opacity.pressed },
  disabled: { opacity: opacity.disabled },
});
