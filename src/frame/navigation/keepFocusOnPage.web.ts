/*
 * A browser drops the focus to the page when its control is removed or disabled, and a keyboard user has to start
 * again from the top. This moves it to the nearest control instead. Sheets and dialogs look after their own.
 */
import { tabStopsIn } from '@/ui/overlay/overlayStack.web';
import { focusContent, SKIP_LINK_ID } from './SkipLink.web';

/** Where to look for a control, nearest first: around the element, then around each of its ancestors. */
function surroundingsOf(element: Element): Element[] {
  const places: (Element | null)[] = [];
  for (let at = element; at.parentElement && at.parentElement !== document.body; at = at.parentElement) {
    places.push(at.nextElementSibling, at.previousElementSibling, at.parentElement);
  }
  return places.filter((place) => place !== null);
}

export function keepFocusOnPage(): () => void {
  const page = document.getElementById('root');
  let focused: { element: Element; surroundings: Element[] } | undefined;
  // After a tap or a click nobody looks for the focus, and a field that got it would bring up the keyboard.
  let usesKeyboard = false;

  function noteFocus({ target }: FocusEvent) {
    if (target instanceof Element) focused = { element: target, surroundings: surroundingsOf(target) };
  }

  function moveLostFocus() {
    if (!usesKeyboard || !focused) return;
    const { element, surroundings } = focused;
    const { activeElement } = document;
    // A busy button is disabled as soon as the focus leaves it for the next control. The focus isn't lost then.
    const isLost = element.isConnected
      ? activeElement === element && element.matches(':disabled')
      : activeElement === document.body;
    if (!isLost) return;
    for (const place of surroundings) {
      const stop = tabStopsIn(place).find((candidate) => !candidate.closest('[inert], [aria-hidden="true"]'));
      // After a sign-in the nearest control is the skip link, which would pop up over the logo unasked.
      if (stop?.id === SKIP_LINK_ID) return focusContent({ preventScroll: true });
      if (stop) return stop.focus({ preventScroll: true });
    }
  }

  const listening = new AbortController();
  const options = { capture: true, signal: listening.signal };
  page?.addEventListener('focusin', noteFocus, options);
  document.addEventListener('keydown', () => (usesKeyboard = true), options);
  document.addEventListener('pointerdown', () => (usesKeyboard = false), options);
  const watcher = new MutationObserver(moveLostFocus);
  watcher.observe(document.body, { subtree: true, childList: true, attributeFilter: ['disabled', 'inert'] });
  return () => {
    listening.abort();
    watcher.disconnect();
  };
}
