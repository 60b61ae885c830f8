import { expect, type Page } from '@playwright/test';

export const chatRows = (page: Page) => page.getByTestId('sidebar-chats').getByRole('button');

export const chatRow = (page: Page, title: string) => chatRows(page).filter({ hasText: title });

/** Slides the drawer in, unless the window is wide enough for a permanent sidebar. */
export async function openSidebar(page: Page, toggleLabel = 'Open navigation menu'): Promise<void> {
  const toggle = page.getByRole('button', { name: toggleLabel });
  await expect(toggle.or(page.getByRole('navigation')).first()).toBeVisible();
  if (await toggle.isVisible()) await toggle.click();
  await expect(page.getByTestId('sidebar')).toBeInViewport({ ratio: 0.99 });
}

/** The sidebar adds its older chats as one scrolls. */
export async function revealChat(page: Page, title: string): Promise<void> {
  await expect(async () => {
    if ((await chatRow(page, title).count()) > 0) return;
    await chatRows(page).last().scrollIntoViewIfNeeded({ timeout: 1000 });
    throw new Error(`No chat "${title}" yet`);
  }).toPass();
}

export async function chooseChatAction(page: Page, title: string, action: string): Promise<void> {
  await chatRow(page, title).click({ button: 'right' });
  await page.getByRole('menuitem', { name: action, exact: true }).click();
}
