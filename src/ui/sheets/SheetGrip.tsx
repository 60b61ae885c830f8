import { useBottomSheetGestureHandlers, useBottomSheetInternal } from '@gorhom/bottom-sheet';
import { useMemo, type ReactNode } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { DRAG_IS_SIDEWAYS_AT, DRAG_STARTS_AT } from './sheetGeometry';

/**
 * An area by which a sheet can be dragged, as by its handle. Elsewhere the library takes every drag for one of the
 * scrolling content, and doesn't move the sheet before that is back at its top. In a sheet that takes the height of its
 * content the header scrolls too, so there it is no grip.
 */
export function SheetGrip({ children }: { children: ReactNode }) {
  const { handleOnStart, handleOnChange, handleOnEnd, handleOnFinalize } =
    useBottomSheetGestureHandlers().handlePanGestureHandler;
  const { enableDynamicSizing } = useBottomSheetInternal();
  const drag = useMemo(
    () =>
      Gesture.Pan()
        .enabled(!enableDynamicSizing)
        .activeOffsetY(DRAG_STARTS_AT)
        .failOffsetX(DRAG_IS_SIDEWAYS_AT)
        .onStart(handleOnStart)
        .onChange(handleOnChange)
        .onEnd(handleOnEnd)
        .onFinalize(handleOnFinalize),
    [enableDynamicSizing, handleOnStart, handleOnChange, handleOnEnd, handleOnFinalize],
  );
  return (
    <GestureDetector gesture={drag}>
      <View>{children}</View>
    </GestureDetector>
  );
}
