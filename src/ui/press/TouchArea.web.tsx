import type { Insets } from 'react-native';

/** Unseen room around a control that takes taps for it, since a browser doesn't know `hitSlop`. */
export function TouchArea({ hitSlop }: { hitSlop: Insets | number | null | undefined }) {
  if (!hitSlop) return null;
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof hitSlop === 'number' ? { top: hitSlop, right: hitSlop, bottom: hitSlop, left: hitSlop } : hitSlop;
  return <span style={{ position: 'absolute', top: -top, right: -right, bottom: -bottom, left: -left }} />;
}
