import { expect, type Page } from '@playwright/test';
import { composer, sheetsGone } from './chat.ts';

export const sheet = (page: Page) => page.getByRole('dialog');
export const row = (page: Page, title: string) => sheet(page).getByRole('button', { name: title, exact: true });

/** A chip of the composer, by its remove button. */
export const chip = (page: Page, title: string) => page.getByRole('button', { name: `Remove mention ${title}` });

export async function typeAt(page: Page): Promise<void> {
  await composer(page).pressSequentially('@');
  await expect(sheet(page)).toBeVisible();
}

export async function walk(page: Page, ...titles: string[]): Promise<void> {
  for (const title of titles) await row(page, title).first().click();
}

/** Types "@" and taps these rows, the last of which is picked. */
export async function mention(page: Page, ...titles: string[]): Promise<void> {
  await typeAt(page);
  await walk(page, ...titles);
  await sheetsGone(page);
}
