import type { Page } from '@playwright/test';

/** Does as a browser's translation: it puts other elements in the place of each text, also of a new one. */
export async function translatePage(page: Page): Promise<void> {
  await page.addInitScript(() => {
    function translate(): void {
      const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
      const found: Text[] = [];
      while (texts.nextNode()) found.push(texts.currentNode as Text);
      for (const text of found) {
        if (text.parentElement?.closest('font, script, style, [translate=no]')) continue;
        const translated = document.createElement('font');
        translated.textContent = text.data.toUpperCase();
        text.replaceWith(translated);
      }
    }
    addEventListener('DOMContentLoaded', () => {
      new MutationObserver(translate).observe(document.body, { subtree: true, childList: true, characterData: true });
    });
  });
}
