import { type Page, test } from '@playwright/test';

const SETTLE_MS = 500;

/** Saves `.cache/look/<name>.<size>-<appearance>-<language>.png`. */
export async function screenshot(page: Page, name: string): Promise<void> {
  // Sheets and the drawer are moved by scripts, whose end the browser can't report.
  await page.waitForTimeout(SETTLE_MS);
  await page.screenshot({ path: `.cache/look/${name}.${test.info().project.name}.png` });
}
