import type { PressableProps } from 'react-native';

type OnPress = PressableProps['onPress'];

/** Switches a pressable off. A device's focus stays where it is. */
export const useDisabledProps = (disabled: boolean, onPress: OnPress): PressableProps => ({
  disabled,
  onPress,
  // Without it, VoiceOver taps the middle of the pressable, and presses whatever covers it there.
  onAccessibilityTap: disabled ? undefined : (onPress as (() => void) | undefined),
});
