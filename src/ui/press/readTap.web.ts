import type { PressEvent, Tap } from './readTap';

/** A click without a count or a pointer comes from a keyboard, a screen reader or a script. */
export function readTap(event: PressEvent): Tap | undefined {
  const click = event.nativeEvent as PointerEvent | undefined;
  if (!click?.detail || click.pointerType === '') return undefined;
  const isDoubleClick = click.pointerType === 'mouse' ? click.detail > 1 : undefined;
  return { at: click.timeStamp, x: click.clientX, y: click.clientY, isDoubleClick };
}
