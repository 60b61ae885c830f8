import { expect, type Page } from '@playwright/test';
import { chatRow, openSidebar, revealChat } from './sidebar.ts';

/** The rows that are mounted, which are more than those in view. */
export const messageRows = (page: Page) => page.getByRole('article');

export const messageRow = (page: Page, text: string | RegExp) => messageRows(page).filter({ hasText: text });

export async function openChatByTitle(page: Page, title: string, toggleLabel?: string): Promise<void> {
  await openSidebar(page, toggleLabel);
  await revealChat(page, title);
  await chatRow(page, title).click();
  await expect(messageRows(page).first()).toBeVisible();
}
