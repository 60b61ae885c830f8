import { ActivityIndicator, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { fixedColors } from '@/theme/fixedColors';
import { opacity, radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { useHoverable } from '@/ui/layout/useHoverable';
import { Pressable, type PressableProps } from '@/ui/press/Pressable';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = Omit<PressableProps, 'children' | 'style' | 'accessibilityLabel'> & {
  icon: IconComponent;
  /** Required, because a screen reader can't read an icon. */
  accessibilityLabel: string;
  /** The diameter. The touch area of a smaller button still reaches the smallest touch target. */
  size?: number;
  iconSize?: number;
  color?: string;
  /** Shows a spinner in place of the icon and ignores presses. */
  loading?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function IconButton({
  icon: Icon,
  accessibilityLabel,
  size = 36,
  iconSize = 20,
  color,
  loading = false,
  disabled,
  onPress,
  style,
  ...rest
}: Props) {
  const { colors } = useTheme();
  const { hovered, ...hoverHandlers } = useHoverable();
  const tint = color ?? colors.icon;
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      aria-busy={loading}
      hitSlop={Math.max(0, (MIN_TOUCH_TARGET_SIZE - size) / 2)}
      {...hoverHandlers}
      {...rest}
      disabled={disabled || loading}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { width: size, height: size },
        hovered && styles.hovered,
        pressed && styles.pressed,
        disabled && styles.disabled,
        style,
      ]}
    >
      {loading ? <ActivityIndicator aria-hidden size="small" color={tint} /> : <Icon size={iconSize} color={tint} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.pill },
  hovered: { backgroundColor: fixedColors.hoverWash },
  pressed: { opacity: opacity.pressed },
  disabled: { opacity: opacity.disabled },
});
