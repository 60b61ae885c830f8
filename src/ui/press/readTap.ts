import type { GestureResponderEvent } from 'react-native';

/** A keyboard's press may come as a bare browser event, without a `nativeEvent`. */
export type PressEvent = { nativeEvent?: object };

export type Tap = {
  /** When the finger was lifted, in milliseconds. A slow phone handles the press much later. */
  at: number;
  x: number;
  y: number;
  /** Only a mouse has it: its system counts the clicks that belong together. */
  isDoubleClick?: boolean;
};

/** Returns nothing for a press that no finger made: a screen reader's, a keyboard's or a test's. */
export function readTap(event: PressEvent): Tap | undefined {
  const { changedTouches } = (event.nativeEvent ?? {}) as Partial<GestureResponderEvent['nativeEvent']>;
  const touch = changedTouches?.[0];
  return touch && { at: touch.timestamp, x: touch.pageX, y: touch.pageY };
}
