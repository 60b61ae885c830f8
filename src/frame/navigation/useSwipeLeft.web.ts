import { useRef, type TouchEvent } from 'react';

const SWIPE_DISTANCE = 60;

/** Touch events, since a browser cancels pointer events as soon as it suspects a scroll. */
export function useSwipeLeft(onSwipe: () => void) {
  const start = useRef<{ x: number; y: number }>(null);
  return {
    onTouchStart({ touches, target, currentTarget }: TouchEvent) {
      const touch = touches[0];
      // React also hands on the touches of sheets and menus that the element opened.
      const isOwn = touches.length === 1 && target instanceof Node && currentTarget.contains(target);
      start.current = touch && isOwn ? { x: touch.clientX, y: touch.clientY } : null;
    },
    onTouchEnd({ changedTouches }: TouchEvent) {
      const [from, to] = [start.current, changedTouches[0]];
      if (!from || !to) return;
      if (from.x - to.clientX > Math.max(SWIPE_DISTANCE, 2 * Math.abs(from.y - to.clientY))) onSwipe();
    },
  };
}
