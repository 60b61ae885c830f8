import type { WindowColors } from './types';

/** Takes over the page colours that `public/index.html` set before the bundle ran. */
export function paintWindow({ isDark, background, focusRing }: WindowColors): void {
  const { style } = document.documentElement;
  style.setProperty('color-scheme', isDark ? 'dark' : 'light');
  style.setProperty('--page', background);
  style.setProperty('--focus-ring', focusRing);
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', background);
}
