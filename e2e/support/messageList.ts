import { expect, type Page } from '@playwright/test';
import { chatRow, chatRows, openSidebar } from './sidebar.ts';

/** The rows that are mounted, which are more than those in view. */
export const messageRows = (page: Page) => page.getByRole('article');

export const messageRow = (page: Page, text: string | RegExp) => messageRows(page).filter({ hasText: text });

export async function openChatByTitle(page: Page, title: string, toggleLabel?: string): Promise<void> {
  await openSidebar(page, toggleLabel);
  // The sidebar adds its older chats as one scrolls.
  await expect(async () => {
    if ((await chatRow(page, title).count()) > 0) return;
    await chatRows(page).last().scrollIntoViewIfNeeded({ timeout: 1000 });
    throw new Error(`No chat "${title}" yet`);
  }).toPass();
  await chatRow(page, title).click();
  await expect(messageRows(page).first()).toBeVisible();
}
