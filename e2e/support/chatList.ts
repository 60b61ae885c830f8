import { expect, type Locator, type Page } from '@playwright/test';

export const chatList = (page: Page) => page.getByTestId('chat-list');

export const listRow = (page: Page, text: string) => chatList(page).getByRole('button').filter({ hasText: text });

export async function showTab(page: Page, name: string): Promise<void> {
  await page.getByRole('tab', { name, exact: true }).click();
  await expect(chatList(page)).toBeVisible();
}

/** The list mounts its rows in any order, so they are read by their place. Each yields its first line. */
export const rowsTopDown = (page: Page) =>
  chatList(page)
    .locator('button:not([aria-haspopup]), [role="heading"]')
    .evaluateAll((rows: HTMLElement[]) =>
      rows
        .map((row) => ({ top: row.getBoundingClientRect().top, text: row.innerText.trim().split('\n')[0] }))
        .filter(({ top }) => top > -100_000)
        .sort((a, b) => a.top - b.top)
        .map(({ text }) => text),
    );

export async function centreOf(target: Locator): Promise<{ x: number; y: number }> {
  // The trial waits until the row stands still and nothing covers it.
  await target.click({ trial: true });
  const box = (await target.boundingBox())!;
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
}

/** Leaves the mouse button down over the target. */
export async function dragOver(page: Page, row: Locator, target: Locator): Promise<void> {
  const from = await centreOf(row);
  const to = await centreOf(target);
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(to.x, to.y, { steps: 5 });
}
