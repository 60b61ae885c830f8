import { type Page, test } from '@playwright/test';
import type { Translate } from '../../src/i18n/translate.ts';

const SETTLE_MS = 500;

/** Saves `.cache/look/<name>.<size>-<appearance>-<language>.png`. */
export async function screenshot(page: Page, name: string): Promise<void> {
  // Sheets and the drawer are moved by scripts, whose end the browser can't report.
  await page.waitForTimeout(SETTLE_MS);
  await page.screenshot({ path: `.cache/look/${name}.${test.info().project.name}.png` });
}

/** Pulls the open sheet up to its full height, where a low window has it already. */
export async function expandSheet(page: Page, t: Translate): Promise<void> {
  const sheet = page.getByRole('dialog');
  const { height = 0 } = (await sheet.boundingBox()) ?? {};
  if (height > page.viewportSize()!.height * 0.75) return;
  await sheet.getByRole('button', { name: t('common.ui.resizeSheet') }).click();
}
