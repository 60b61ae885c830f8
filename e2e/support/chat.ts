import { expect, type Page } from '@playwright/test';
import type { RunningPortal } from '../../portal/startPortal.ts';
import { messageRow } from './messageList.ts';
import { chatRow, openSidebar, revealChat } from './sidebar.ts';

type PickedFile = { name: string; mimeType: string; buffer: Buffer };

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Matches both languages, since an account's language overrides the browser's. */
export const composer = (page: Page) => page.getByRole('textbox', { name: /Brimora/ });

export const attachment = (page: Page, name: string) => page.getByRole('group', { name, exact: true });

/** A row of the sheet on top. Its name begins with its label; its value follows. */
export const sheetRow = (page: Page, label: string) =>
  page.getByRole('dialog').getByRole('button', { name: new RegExp(`^${label}`) });

export const sheetsGone = (page: Page) => expect(page.getByRole('dialog', { includeHidden: true })).toHaveCount(0);

export async function closeSheet(page: Page): Promise<void> {
  // Escape does nothing before the sheet is there.
  await expect(page.getByRole('dialog').last()).toBeVisible();
  await page.keyboard.press('Escape');
  await sheetsGone(page);
}

export async function send(page: Page, text: string): Promise<void> {
  await composer(page).fill(text);
  await button(page, 'Send message').click();
}

/** Exactly these messages, in this order, and none still being written. A list recycles its rows in any order. */
export async function expectMessages(page: Page, texts: string[]): Promise<void> {
  const readTopDown = () =>
    page
      .getByRole('article')
      .evaluateAll((rows) =>
        rows
          .sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top)
          .map((row) => (row.getAttribute('aria-busy') === 'true' ? '…' : row.textContent)),
      );
  await expect.poll(readTopDown).toEqual(texts.map((text) => expect.stringContaining(text)));
}

export async function openChat(page: Page, title: string): Promise<void> {
  await openSidebar(page);
  await revealChat(page, title);
  await chatRow(page, title).click();
  if (await button(page, 'Open navigation menu').count())
    await expect(page.getByTestId('sidebar')).not.toBeInViewport();
}

export async function startNewChat(page: Page): Promise<void> {
  await button(page, 'New chat').last().click();
}

export async function edit(page: Page, message: string, text: string): Promise<void> {
  await messageRow(page, message).getByText(message, { exact: true }).click();
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  await expect(composer(page)).toHaveValue(message);
  await send(page, text);
}

export async function regenerate(page: Page, answer: string, model: string): Promise<void> {
  await messageRow(page, answer).getByRole('button', { name: 'Regenerate' }).click();
  await page.getByRole('dialog').getByRole('button', { name: model, exact: true }).click();
}

/** Files by their content, or by their path. */
export async function attach(
  page: Page,
  files: PickedFile[] | string[],
  source: 'Files' | 'Photos' = 'Files',
): Promise<void> {
  await button(page, 'Open chat settings').click();
  const choosing = page.waitForEvent('filechooser');
  await sheetRow(page, source).click();
  await (await choosing).setFiles(files);
  await sheetsGone(page);
}

/** Records how often `text` appears after each change of the page, to catch states too brief to await. */
export async function countAtEveryChange(page: Page, text: string): Promise<() => Promise<number[]>> {
  const seen = await page.evaluateHandle((wanted) => {
    const counts = new Set<number>();
    const count = () => counts.add(document.body.textContent.split(wanted).length - 1);
    new MutationObserver(count).observe(document.body, { subtree: true, childList: true, characterData: true });
    count();
    return counts;
  }, text);
  return () => seen.evaluate((counts) => [...counts]);
}

export const textFile = (name: string): PickedFile => ({ name, mimeType: 'text/plain', buffer: Buffer.from(name) });

export const chatRequests = ({ control }: RunningPortal) =>
  control.requests({ method: 'POST', path: '/api/chat' }).map(({ body }) => body);

export const storedTexts = ({ control }: RunningPortal, conversationId: string) =>
  control.readMessages(conversationId).map(({ content }) => content);
