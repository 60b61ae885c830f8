import { Platform, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Pressable } from '@/ui/press/Pressable';

type Props = { accessibilityLabel: string; onPress: () => void; style?: StyleProp<ViewStyle> };

/** The area around an overlay, which closes it. It is not a tab stop, since keyboard users have Escape. */
export function Backdrop({ accessibilityLabel, onPress, style }: Props) {
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      // Android's screen reader would find it under each text that a finger explores. There, Back closes the overlay.
      aria-hidden={Platform.OS === 'android' || undefined}
      tabIndex={-1}
      onPress={() => onPress()}
      style={[StyleSheet.absoluteFill, styles.backdrop, style]}
    />
  );
}

const styles = StyleSheet.create({
  backdrop: {
    cursor: 'auto',
    // VoiceOver in Safari presses a button's middle. So it lies at the window's upper edge, and not under a sheet.
    top: Platform.OS === 'web' ? '-99%' : 0,
  },
});
