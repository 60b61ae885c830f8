/*
 * Two things that only Safari does after a press.
 *
 * With the focus nowhere, keys scroll what was pressed last. Safari loses track once that has left the page, as a long
 * list's rows do when they are out of sight, and no key scrolls any more. Then the list gets the focus.
 *
 * A press on what can't be selected, such as a slider or a sheet's title, still begins a selection: dragging it would
 * select the text that the pointer passes over.
 */
const SCROLL_KEYS = ['ArrowUp', 'ArrowDown', 'PageUp', 'PageDown', 'Home', 'End', ' '];

/** No other engine knows this property. */
const isSafari = () => globalThis.CSS?.supports('-webkit-nbsp-mode', 'space');

const canScroll = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

function focusForKeys(scroller: HTMLElement): void {
  scroller.tabIndex = -1;
  scroller.style.outline = 'none';
  scroller.focus({ preventScroll: true });
  // From then on a press on its text focuses nothing, as before.
  scroller.addEventListener('blur', () => scroller.removeAttribute('tabindex'), { once: true });
}

export function mendSafari(): () => void {
  if (!isSafari()) return () => {};
  /** The pressed element and all that it was in, from the inside out. */
  let pressed: Element[] = [];
  let isDown = false;

  function notePress(event: MouseEvent) {
    pressed = event.composedPath().filter((target) => target instanceof Element);
    isDown = true;
  }

  function keepScrolling({ key }: KeyboardEvent) {
    const isLost = document.activeElement === document.body && pressed[0]?.isConnected === false;
    if (!isLost || !SCROLL_KEYS.includes(key)) return;
    const scroller = pressed.find((element) => element.isConnected && canScroll(element));
    if (scroller instanceof HTMLElement) focusForKeys(scroller);
  }

  function refuseSelection(event: Event) {
    const [element] = pressed;
    if (isDown && element && getComputedStyle(element).webkitUserSelect === 'none') event.preventDefault();
  }

  const listening = new AbortController();
  const options = { capture: true, signal: listening.signal };
  // A press that opens a menu may never be let go, and then Safari reports the next ones by mouse events alone.
  for (const type of ['pointerdown', 'mousedown'] as const) document.addEventListener(type, notePress, options);
  for (const type of ['pointerup', 'pointercancel', 'mouseup', 'contextmenu'] as const) {
    document.addEventListener(type, () => (isDown = false), options);
  }
  document.addEventListener('keydown', keepScrolling, options);
  document.addEventListener('selectstart', refuseSelection, options);
  return () => listening.abort();
}
