import type { ReactNode } from 'react';
import { Platform } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { followWindowSize } from './followWindowSize';

/** The drawer and the sheets are dragged through it. */
export function GestureRoot({ children }: { children: ReactNode }) {
  return (
    <GestureHandlerRootView onLayout={Platform.OS === 'ios' ? followWindowSize : undefined}>
      {children}
    </GestureHandlerRootView>
  );
}
