// The open sheets, dialogs and menus of a browser page, lowest first. Only the topmost is alive: all that is under
// it is inert, Escape and Android's back gesture go to it alone, and it traps the focus: Tab goes round inside it. When
// it leaves, the focus goes back to where it came from; when that was in an overlay which has gone meanwhile, to where
// that one came from.
// So no dialog takes `aria-modal`. With it, Safari would keep from a screen reader whatever lies outside the dialog: the
// announcer, and the backdrop that closes a sheet.

import { isComposing } from '@/ui/keyboard/isComposing.web';

type Overlay = { element: HTMLElement; onEscape: () => void; focusTrail: HTMLElement[] };

const TAB_STOPS = 'a[href], button, input, select, textarea, [tabindex]';
const FIRST_FOCUS = [
  '[role="menuitem"]:not([aria-disabled="true"])',
  '[role="dialog"], [role="alertdialog"], [role="menu"]',
];

const overlays: Overlay[] = [];
const silenced = new Set<Element>();

function silenceAllUnderTopmost(): void {
  for (const element of silenced) element.removeAttribute('inert');
  silenced.clear();
  let under = overlays.at(-1)?.element.previousElementSibling;
  for (; under; under = under.previousElementSibling) {
    // The announcer is heard over a sheet, too, and add-ons (elements with a hyphen in their name) help with fields.
    if (under.hasAttribute('aria-live') || under.localName.includes('-')) continue;
    under.setAttribute('inert', '');
    silenced.add(under);
  }
}

/** The element itself comes first, if it is one. */
export function tabStopsIn(element: Element): HTMLElement[] {
  return [element, ...element.querySelectorAll(TAB_STOPS)]
    .filter((stop) => stop instanceof HTMLElement)
    .filter((stop) => stop.tabIndex >= 0 && !stop.matches(':disabled') && stop.getClientRects().length > 0);
}

function keepTabInside(event: KeyboardEvent, element: HTMLElement): void {
  const stops = tabStopsIn(element);
  const focused = document.activeElement;
  const ahead = event.shiftKey ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
  if (focused && element.contains(focused) && stops.some((stop) => focused.compareDocumentPosition(stop) & ahead))
    return;
  event.preventDefault();
  stops.at(event.shiftKey ? -1 : 0)?.focus();
}

/** The drawer under an overlay closes when Escape is let go, and by then the overlay has left. */
function swallowKeyRelease(event: KeyboardEvent): void {
  if (event.key === 'Escape') event.stopPropagation();
}

function handleKey(event: KeyboardEvent): void {
  const topmost = overlays.at(-1);
  if (!topmost || isComposing(event)) return;
  if (event.key === 'Tab') keepTabInside(event, topmost.element);
  if (event.key !== 'Escape') return;
  event.stopPropagation();
  // Otherwise the browser hands the key to the close watcher, too.
  event.preventDefault();
  document.addEventListener('keyup', swallowKeyRelease, { capture: true, once: true });
  if (!event.repeat) topmost.onEscape();
}

let closeWatcher: CloseWatcher | undefined;

/** One watcher serves all overlays: of several, the browser may close more than one at a single back gesture. */
function watchBackGesture(): void {
  if (overlays.length === 0) {
    closeWatcher?.destroy();
    closeWatcher = undefined;
  } else if (!closeWatcher && 'CloseWatcher' in globalThis) {
    closeWatcher = new CloseWatcher();
    closeWatcher.onclose = () => {
      closeWatcher = undefined;
      overlays.at(-1)?.onEscape();
      // A watcher serves once, and the overlay may stay, or another one lie under it.
      watchBackGesture();
    };
  }
}

function moveFocusInto(element: HTMLElement): void {
  for (const selector of FIRST_FOCUS) {
    if (element.contains(document.activeElement)) return;
    element.querySelector<HTMLElement>(selector)?.focus({ preventScroll: true });
  }
}

/**
 * Detects that the focused element was removed, as when a sheet switches views. Focus on the body doesn't prove it:
 * the body also has it between two tab stops, which is when the field that was just left renders again.
 */
function watchForRemovedFocus(overlay: Overlay): () => void {
  let lastFocused = document.activeElement;
  const noteFocus = () => (lastFocused = document.activeElement);
  const watcher = new MutationObserver(() => {
    if (!lastFocused?.isConnected && overlays.at(-1) === overlay) moveFocusInto(overlay.element);
  });
  overlay.element.addEventListener('focusin', noteFocus);
  watcher.observe(overlay.element, { childList: true, subtree: true });
  return () => {
    overlay.element.removeEventListener('focusin', noteFocus);
    watcher.disconnect();
  };
}

/** Where the focus can return to, best first. To be read before the overlay is rendered: a field in it may take the focus. */
export function currentFocusTrail(): HTMLElement[] {
  const focused = document.activeElement;
  const own = focused instanceof HTMLElement && focused !== document.body ? [focused] : [];
  return [...own, ...(overlays.at(-1)?.focusTrail ?? [])];
}

/** Puts a child of the page's body on top, and returns the function that takes it off again. */
export function enterOverlay(overlay: Overlay): () => void {
  overlays.push(overlay);
  // In the capture phase, because text inputs stop their key events from bubbling.
  document.addEventListener('keydown', handleKey, true);
  watchBackGesture();
  silenceAllUnderTopmost();
  moveFocusInto(overlay.element);
  const stopWatching = watchForRemovedFocus(overlay);

  return () => {
    stopWatching();
    const wasTopmost = overlays.at(-1) === overlay;
    overlays.splice(overlays.indexOf(overlay), 1);
    if (overlays.length === 0) document.removeEventListener('keydown', handleKey, true);
    watchBackGesture();
    silenceAllUnderTopmost();
    if (!wasTopmost) return;
    const returnTo = overlay.focusTrail.find((element) => element.isConnected && !element.closest('[inert]'));
    returnTo?.focus({ preventScroll: true });
    // React ignores focus events while it commits, and the field would look as if it weren't focused.
    queueMicrotask(() => {
      if (returnTo === document.activeElement) returnTo?.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
    });
    const topmost = overlays.at(-1);
    if (topmost) moveFocusInto(topmost.element);
  };
}
