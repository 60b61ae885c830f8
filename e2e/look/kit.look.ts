import { type Page, test } from '@playwright/test';
import { openKit } from '../support/openKit.ts';
import { screenshot } from './screenshot.ts';

test.skip(({ locale }) => locale !== 'en-US', 'The kit page is in English only.');

/** The page scrolls inside the window, so the window has to grow to show all of it. */
async function screenshotWholePage(page: Page, name: string): Promise<void> {
  const size = page.viewportSize();
  const content = await page.getByTestId('kit').boundingBox();
  if (!size || !content) throw new Error('The kit page is not shown.');
  await page.setViewportSize({ width: size.width, height: Math.ceil(content.y + content.height) + 24 });
  await screenshot(page, name);
  await page.setViewportSize(size);
}

for (const fontScale of [1, 1.35]) {
  test(`the kit at font scale ${fontScale}`, async ({ page }) => {
    const name = `kit-${Math.round(fontScale * 100)}`;
    const press = (label: string) => page.getByRole('button', { name: label }).click();
    await openKit(page);
    // As the browser's own setting for the text size does.
    await page.addStyleTag({ content: `html { font-size: ${fontScale * 100}% }` });
    await page.evaluate(() => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))));
    await screenshotWholePage(page, name);

    await press('Auto sheet');
    await screenshot(page, `${name}-auto-sheet`);
    await page.keyboard.press('Escape');

    await press('Snap sheet');
    await page.keyboard.press('Tab');
    await screenshot(page, `${name}-snap-sheet`);
    await page.keyboard.press('Escape');

    await press('More');
    await screenshot(page, `${name}-menu`);
    await page.getByRole('menuitem', { name: 'Delete chat' }).click();
    await screenshot(page, `${name}-confirm`);
  });
}
