import type { PressEvent, Tap } from './readTap';

let first: MouseEvent | undefined;
let isCovered = false;

// The second press of a double-click does nothing to what has come up over the first one. For controls, `takesPress`
// sees to that. This keeps it from selecting a whole screen that is still empty there, and from zooming the picture
// that has opened.
document.addEventListener(
  'mousedown',
  (event) => {
    // A Mac may keep the press that brings a window to the front, so that the page sees only the second.
    if (event.detail <= 1 || !first) first = event;
    const target = first.target as Element;
    const seen = document.elementFromPoint(first.clientX, first.clientY);
    isCovered = event !== first && target.isConnected && !seen?.contains(target);
    if (isCovered) event.preventDefault();
  },
  true,
);
document.addEventListener('dblclick', (event) => isCovered && event.stopPropagation(), true);
addEventListener('blur', () => (first = undefined));

/** A click without a count or a pointer comes from a keyboard, a screen reader or a script. */
export function readTap(event: PressEvent): Tap | undefined {
  const click = event.nativeEvent as PointerEvent | undefined;
  if (!click?.detail || click.pointerType === '') return undefined;
  const isDoubleClick = click.pointerType === 'mouse' ? click.detail > 1 : undefined;
  return { at: click.timeStamp, x: click.clientX, y: click.clientY, isDoubleClick };
}
