import { keyboardOverlap } from './keyboardOverlap';

/**
 * Pads a layer by what an iPhone's keyboard leaves out of sight, so that a sheet or dialog in it keeps to the rest. The
 * page may be shifted with every frame, so this sets the style itself, and nothing has to render.
 */
export function avoidKeyboard(layer: HTMLElement): () => void {
  const viewport = window.visualViewport;
  if (!viewport) return () => {};

  let isCovered = false;

  const fit = () => {
    const { above, below } = keyboardOverlap(layer.clientHeight, viewport);
    isCovered = above + below > 0;
    layer.style.paddingTop = `${above}px`;
    layer.style.paddingBottom = `${below}px`;
  };
  fit();

  // A sheet that gets lower may cut off the very field that the keyboard has come up for.
  const showField = () => {
    const field = document.activeElement;
    if (isCovered && layer.contains(field)) field?.parentElement?.scrollIntoView({ block: 'nearest' });
  };

  const listening = new AbortController();
  const options = { signal: listening.signal };
  viewport.addEventListener('resize', fit, options);
  viewport.addEventListener('scroll', fit, options);
  window.addEventListener('resize', fit, options);
  const observer = new ResizeObserver(showField);
  for (const dialog of layer.querySelectorAll('[role="dialog"]')) observer.observe(dialog);
  return () => {
    listening.abort();
    observer.disconnect();
  };
}
