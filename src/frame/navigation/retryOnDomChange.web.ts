/** A screen whose code or content is still on its way gets the focus when it is there. */
const PATIENCE_MS = 5000;

export const isShown = (element: Element) => element.getClientRects().length > 0 && !element.closest('[inert]');

export const isFieldShown = (element: Element | null) =>
  element !== null && element.matches('input, textarea') && isShown(element);

/** Calls `attempt` now and after each change of the page until it succeeds, the user acts, or patience runs out. */
export function retryOnDomChange(attempt: () => boolean): () => void {
  const ended = new AbortController();
  const end = () => ended.abort();
  const tryAgain = () => {
    if (attempt()) end();
  };
  const watcher = new MutationObserver(tryAgain);
  const timer = setTimeout(end, PATIENCE_MS);
  ended.signal.addEventListener('abort', () => {
    watcher.disconnect();
    clearTimeout(timer);
  });
  for (const type of ['keydown', 'pointerdown']) {
    document.addEventListener(type, end, { capture: true, signal: ended.signal });
  }
  watcher.observe(document.body, { subtree: true, childList: true, attributeFilter: ['style', 'inert'] });
  // The screen that is left is hidden a moment after the new one has been added.
  requestAnimationFrame(tryAgain);
  return end;
}
