import type { Page } from '@playwright/test';

/**
 * Makes the pages that are opened from now on behave as on an iPhone. Its keyboard lies over the page, which keeps its
 * size: only the visual viewport gets lower, and is moved down the page to a field that would be covered.
 */
export async function imitateIPhone(page: Page, keyboardHeight = 336): Promise<void> {
  await page.addInitScript((heightWhenUp) => {
    CSS.supports = (property: string) => property === '-webkit-touch-callout';

    const viewport = window.visualViewport!;
    let keyboard = 0;
    let offsetTop = 0;
    Object.defineProperties(viewport, {
      height: { get: () => window.innerHeight - keyboard },
      offsetTop: { get: () => offsetTop },
    });

    function followFocus() {
      const field = document.activeElement?.matches('input, textarea') ? document.activeElement : null;
      if (Boolean(field) === keyboard > 0) return;
      keyboard = field ? heightWhenUp : 0;
      const hidden = field ? field.getBoundingClientRect().bottom - viewport.height : 0;
      offsetTop = Math.round(Math.max(0, Math.min(hidden, keyboard)));
      viewport.dispatchEvent(new Event('resize'));
      viewport.dispatchEvent(new Event('scroll'));
    }
    // The keyboard takes its time, and stays up while the focus goes from one field to another.
    for (const type of ['focusin', 'focusout']) document.addEventListener(type, () => setTimeout(followFocus, 250));
  }, keyboardHeight);
}

/** The part of the page that is neither under the keyboard nor above the screen. */
export const readSight = (page: Page) =>
  page.evaluate(() => {
    const { offsetTop, height } = window.visualViewport!;
    return { top: offsetTop, bottom: offsetTop + height };
  });
