import { useRef, type ReactNode } from 'react';
import { StyleSheet, View, type GestureResponderEvent } from 'react-native';
import { radius } from '@/theme/scales';
import { Pressable } from '@/ui/press/Pressable';
import { swipeAreaStyle } from './fieldBehavior';

export const SWIPE_HANDLE_HEIGHT = 28;
const SWIPE_THRESHOLD = 20;
/** A finger that travels no further than this has tapped. */
const TAP_SLOP = 6;

type Props = {
  accessibilityLabel: string;
  direction: 'up' | 'down';
  /** Called for a tap, a key, or a swipe in `direction`. A browser reports a tap twice. */
  onTrigger: () => void;
  children: ReactNode;
};

export function SwipeHandle({ accessibilityLabel, direction, onTrigger, children }: Props) {
  const startY = useRef(0);
  const release = ({ nativeEvent }: GestureResponderEvent) => {
    const travel = (nativeEvent.pageY - startY.current) * (direction === 'up' ? -1 : 1);
    if (travel > SWIPE_THRESHOLD || Math.abs(travel) <= TAP_SLOP) onTrigger();
  };

  // The outer view takes every touch from its start, since a swipe leaves a row this short at once.
  // The button inside serves the keyboard and the screen reader.
  return (
    <View
      style={swipeAreaStyle}
      onStartShouldSetResponderCapture={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={({ nativeEvent }) => void (startY.current = nativeEvent.pageY)}
      onResponderRelease={release}
    >
      <Pressable role="button" aria-label={accessibilityLabel} onPress={() => onTrigger()} style={styles.row}>
        {children}
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    height: SWIPE_HANDLE_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    outlineOffset: -4,
  },
});
