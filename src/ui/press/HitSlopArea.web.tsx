import type { CSSProperties } from 'react';
import type { Insets } from 'react-native';

/** Unseen room around a control that takes taps for it, since a browser doesn't know `hitSlop`. */
export function HitSlopArea({ hitSlop }: { hitSlop: Insets | number | null | undefined }) {
  if (!hitSlop) return null;
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof hitSlop === 'number' ? { top: hitSlop, right: hitSlop, bottom: hitSlop, left: hitSlop } : hitSlop;
  return (
    <span
      style={{
        ...area,
        padding: `${top}px ${right}px ${bottom}px ${left}px`,
        transform: `translate(calc(-50% + ${(right - left) / 2}px), calc(-50% + ${(bottom - top) / 2}px))`,
      }}
    />
  );
}

/** It is placed from the middle, because its corner would begin inside the control's border. */
const area: CSSProperties = {
  position: 'absolute',
  top: '50%',
  left: '50%',
  boxSizing: 'content-box',
  width: '100%',
  height: '100%',
  borderWidth: 'inherit',
  borderStyle: 'solid',
  borderColor: 'transparent',
  forcedColorAdjust: 'none',
};
