import { useSyncExternalStore } from 'react';

// A browser tells its user's text size through the size of 1rem, and leaves sizes in pixels as they are.
const NORMAL_REM_PX = 16;

const listeners = new Set<() => void>();
let scale: number | undefined;

function measure(): number {
  return Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / NORMAL_REM_PX || 1;
}

/** No event tells of a new text size, but a box that is 1rem wide changes with it. */
function watchRem(): void {
  const probe = document.createElement('div');
  probe.style.cssText = 'position:fixed;top:0;width:1rem;height:0;visibility:hidden';
  document.body.append(probe);
  new ResizeObserver(() => {
    scale = measure();
    for (const listener of listeners) listener();
  }).observe(probe);
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export function getFontScale(): number {
  if (scale === undefined) {
    scale = measure();
    watchRem();
  }
  return scale;
}

export function useFontScale(): number {
  return useSyncExternalStore(subscribe, getFontScale);
}

export function getUnappliedFontScale(): number {
  return getFontScale();
}
