import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { LONGEST_TAP_MS } from '@/core/conversations/list/rowGesture';
import type { ViewElement } from './measureSpan';
import { LIFTED_SCALE, LIFTED_Z_INDEX, useRowGesture, type DraggableRowProps } from './useRowGesture';

/** The row follows the finger on the UI thread. The pan fails when the finger moves before it has rested. */
export function DraggableChatRowWrapper(props: DraggableRowProps) {
  const { lifted, liftedStyle, report } = useRowGesture(props);
  const row = useRef<ViewElement>(null);
  const offset = useSharedValue(0);

  const pan = usePanGesture({
    activateAfterLongPress: LONGEST_TAP_MS,
    maxPointers: 1,
    onActivate: () => {
      'worklet';
      scheduleOnRN(report, { type: 'touch' });
      scheduleOnRN(report, { type: 'rest' });
    },
    onUpdate: ({ translationX, translationY, absoluteY }) => {
      'worklet';
      offset.set(translationY);
      scheduleOnRN(report, { type: 'move', distance: Math.hypot(translationX, translationY), y: absoluteY });
    },
    onDeactivate: ({ canceled, absoluteY }) => {
      'worklet';
      offset.set(withSpring(0));
      scheduleOnRN(report, canceled ? { type: 'cancel' } : { type: 'release', y: absoluteY });
    },
  });

  // The list puts each row into a box of its own, so it is the box that has to rise above the others.
  useEffect(() => {
    const box = row.current?.parentElement as ViewElement | null | undefined;
    if (!lifted || !box) return undefined;
    box.setNativeProps({ style: { zIndex: LIFTED_Z_INDEX } });
    return () => box.setNativeProps({ style: { zIndex: 0 } });
  }, [lifted]);

  const motion = useAnimatedStyle(() => ({
    transform: [{ translateY: offset.get() }, { scale: withSpring(lifted ? LIFTED_SCALE : 1) }],
  }));

  return (
    <View ref={row}>
      <GestureDetector gesture={pan}>
        <Animated.View style={[liftedStyle, motion]}>{props.children}</Animated.View>
      </GestureDetector>
    </View>
  );
}
