import { expect, type Locator, type Page } from '@playwright/test';
import { messageRow } from './messageList.ts';

export const sheetButton = (page: Page, name: string | RegExp) =>
  page.getByRole('dialog').getByRole('button', { name });

/** Scrolls up until the row with this text is mounted and in view. */
export async function revealRow(page: Page, text: string): Promise<Locator> {
  const row = messageRow(page, text);
  await page.getByRole('article').last().waitFor();
  await expect(async () => {
    const { width = 0, height = 0 } = page.viewportSize() ?? {};
    await page.mouse.move(width * 0.7, height * 0.4);
    if ((await row.count()) === 0) await page.mouse.wheel(0, -300);
    await row.evaluate((element) => element.scrollIntoView({ block: 'center' }), undefined, { timeout: 200 });
    await expect(row).toBeInViewport({ ratio: 0.5, timeout: 500 });
  }).toPass({ intervals: [50] });
  return row;
}

/** Expands a row's activity card and presses one of its lines. */
export async function openActivity(row: Locator, line: string | RegExp): Promise<void> {
  await row.getByRole('button', { expanded: false }).first().click();
  await row.getByRole('button', { name: line }).click();
}
