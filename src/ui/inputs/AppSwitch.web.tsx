import { StyleSheet, View, type ViewStyle } from 'react-native';
import { fixedColors, shadows } from '@/theme/fixedColors';
import { opacity, radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Pressable } from '@/ui/press/Pressable';
import type { AppSwitchProps } from './AppSwitch';

const THUMB_SIZE = 22;
const THUMB_TRAVEL = 18;
const TRACK_PADDING = 2;
/** The switch is lower than a touch target, and stands in a row that isn't. */
const ROOM = { top: 9, bottom: 9 };

/** A browser has no switch of its own. */
export function AppSwitch({ value, onValueChange, accessibilityLabel, disabled = false }: AppSwitchProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="switch"
      repeats
      aria-label={accessibilityLabel}
      aria-checked={value}
      disabled={disabled}
      hitSlop={ROOM}
      onPress={() => onValueChange(!value)}
      style={[styles.track, { backgroundColor: value ? colors.primary : colors.border }, disabled && styles.disabled]}
    >
      <View style={[styles.thumb, value && styles.on]} />
    </Pressable>
  );
}

const slide = { transitionProperty: 'background-color, transform', transitionDuration: '150ms' } as ViewStyle;

const styles = StyleSheet.create({
  track: {
    ...slide,
    flexShrink: 0,
    width: THUMB_SIZE + THUMB_TRAVEL + 2 * TRACK_PADDING,
    padding: TRACK_PADDING,
    borderRadius: radius.pill,
  },
  thumb: {
    ...slide,
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    borderRadius: radius.pill,
    backgroundColor: fixedColors.white,
    boxShadow: shadows.thumb,
  },
  on: { transform: [{ translateX: THUMB_TRAVEL }] },
  disabled: { opacity: opacity.disabled },
});
