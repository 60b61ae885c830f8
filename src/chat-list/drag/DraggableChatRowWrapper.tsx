import { useMemo } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { LONGEST_TAP_MS } from '@/core/conversations/list/rowGesture';
import { LIFTED_SCALE, LIFTED_Z_INDEX, useRowGesture, type DraggableRowProps } from './useRowGesture';

/** The row follows the finger on the UI thread. The pan fails when the finger moves before it has rested. */
export function DraggableChatRowWrapper(props: DraggableRowProps) {
  const { lifted, liftedStyle, report } = useRowGesture(props);
  const offset = useSharedValue(0);

  // On Android a moving list takes over the touch that stops it, but only from this kind of gesture. One made with the
  // library's hooks would go on, and lift a chat while the finger rests there.
  const pan = useMemo(
    () =>
      Gesture.Pan()
        .activateAfterLongPress(LONGEST_TAP_MS)
        .maxPointers(1)
        .onStart(() => {
          'worklet';
          scheduleOnRN(report, { type: 'touch' });
          scheduleOnRN(report, { type: 'rest' });
        })
        .onUpdate(({ translationX, translationY, absoluteY }) => {
          'worklet';
          offset.set(translationY);
          scheduleOnRN(report, { type: 'move', distance: Math.hypot(translationX, translationY), y: absoluteY });
        })
        .onEnd(({ absoluteY }, isReleased) => {
          'worklet';
          offset.set(withSpring(0));
          scheduleOnRN(report, isReleased ? { type: 'release', y: absoluteY } : { type: 'cancel' });
        }),
    [offset, report],
  );

  const motion = useAnimatedStyle(() => ({
    transform: [{ translateY: offset.get() }, { scale: withSpring(lifted ? LIFTED_SCALE : 1) }],
  }));

  // On a device the list's box around a row is no view of its own, so the row itself needs the `zIndex`. It has one
  // from the start: a row that gets its view only when it is lifted would lose its touch.
  return (
    <View style={{ zIndex: lifted ? LIFTED_Z_INDEX : 0 }}>
      <GestureDetector gesture={pan}>
        <Animated.View style={[liftedStyle, motion]}>{props.children}</Animated.View>
      </GestureDetector>
    </View>
  );
}
