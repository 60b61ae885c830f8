// What only a real browser shows of sheets, menus and dialogs: focus, keys, drags and sizes.
import type { Locator, Page } from '@playwright/test';
import { button, closeSheet, sheetRow, sheetsGone } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { imitateIPhone, readSight } from './support/iPhone.ts';
import { hold, pressNext } from './support/keys.ts';
import { row, typeAt, walk } from './support/mentions.ts';
import { chatRow, chooseChatAction, openSidebar } from './support/sidebar.ts';

const EGG = 'Boiling an egg';

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });
const search = (page: Page) => page.getByRole('dialog').getByRole('textbox');
const boxOf = (locator: Locator) => locator.evaluate((element) => element.getBoundingClientRect().toJSON());

async function dragHandle(page: Page, sheet: Locator, distance: number): Promise<void> {
  await sheet.hover({ position: { x: 100, y: 12 } });
  const { x, y } = await boxOf(sheet);
  await page.mouse.down();
  await page.mouse.move(x + 100, y + 12 + distance, { steps: 4 });
  await page.mouse.up();
}

test.beforeEach(({ portal }) => portal.control.patchSettings({ simplifiedChatView: false }));

test.describe('two sheets', () => {
  test('hold the focus, Escape closes only the topmost, and the focus returns', async ({ page, app }) => {
    await app.openSignedIn('/chat');
    await button(page, 'Open conversation settings').press('Enter');
    const settings = dialog(page, 'Conversation Settings');
    await expect(settings).toBeFocused();
    for (const key of ['Tab', 'Shift+Tab']) {
      for (let presses = 0; presses < 6; presses++) {
        await page.keyboard.press(key);
        await expect(settings.locator(':focus')).toHaveCount(1);
      }
    }

    await pressNext(sheetRow(page, 'Select model'));
    await expect(dialog(page, 'Select model')).toBeFocused();
    await page.keyboard.press('Escape');
    await expect(dialog(page, 'Select model')).toHaveCount(0);
    await expect(sheetRow(page, 'Select model')).toBeFocused();
    await closeSheet(page);
    await expect(button(page, 'Open conversation settings')).toBeFocused();
  });

  test("close one by one with Android's back gesture", async ({ page, app }) => {
    await app.openSignedIn('/chat');
    // Chromium takes an Escape that reaches no listener for the same request to close.
    await page.evaluate(() => {
      const ignore = (event: KeyboardEvent) => event.stopImmediatePropagation();
      for (const type of ['keydown', 'keyup'] as const) window.addEventListener(type, ignore, true);
    });
    await button(page, 'Open conversation settings').click();
    await sheetRow(page, 'Select model').click();
    await expect(dialog(page, 'Select model')).toBeFocused();
    await page.keyboard.press('Escape');
    await expect(dialog(page, 'Select model')).toHaveCount(0);
    await expect(dialog(page, 'Conversation Settings')).toBeInViewport();
    await closeSheet(page);
  });
});

test('a sheet closes by its button, its backdrop and a drag, and opens again', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openSidebar(page);
  const rename = dialog(page, 'Rename chat');
  const ways = [
    () => button(page, 'Close').click(),
    () => page.mouse.click(20, 20),
    () => dragHandle(page, rename, 150),
  ];
  for (const close of ways) {
    await chooseChatAction(page, EGG, 'Rename chat');
    await expect(rename.getByRole('textbox')).toBeFocused();
    await close();
    await sheetsGone(page);
  }
});

test('a sheet with two heights is at most 640 wide, moves between them and scrolls @tablet', async ({
  page,
  app,
  viewport,
}) => {
  const { width, height } = viewport!;
  const sheet = dialog(page, 'Add context');
  const expectTop = (y: number) => expect.poll(() => boxOf(sheet)).toMatchObject({ y, bottom: height });
  await app.openSignedIn('/chat');
  await typeAt(page);
  await expectTop(height / 2);
  expect(await boxOf(sheet)).toMatchObject({ width: Math.min(width, 640), x: Math.max(0, (width - 640) / 2) });

  await dragHandle(page, sheet, -300);
  await expectTop(12);
  await button(page, 'Change sheet height').press('Enter');
  await expectTop(height / 2);
  await walk(page, 'Chats');
  await search(page).click();
  await expect.poll(async () => (await boxOf(page.getByRole('dialog'))).y).toBe(12);

  await row(page, 'Travel').hover();
  await page.mouse.wheel(0, 5000);
  await expect(row(page, 'First steps')).toBeInViewport();
});

test("above an iPhone's keyboard a sheet keeps to what is in sight, and its backdrop to the page", async ({
  page,
  app,
}) => {
  await imitateIPhone(page);
  await app.openSignedIn('/chat');
  const window = await boxOf(page.locator('html'));
  await openSidebar(page);

  await chooseChatAction(page, EGG, 'Rename chat');
  await expect.poll(async () => (await readSight(page)).top).toBeGreaterThan(0);
  await expect.poll(() => boxOf(dialog(page, 'Rename chat'))).toMatchObject({ bottom: (await readSight(page)).bottom });
  expect(await boxOf(button(page, 'Close sheet backdrop'))).toMatchObject({ bottom: window.bottom });
  await closeSheet(page);

  await app.open('/chat');
  await typeAt(page);
  await walk(page, 'Chats');
  await search(page).tap();
  await expect.poll(async () => (await readSight(page)).bottom).toBeLessThan(window.bottom);
  const { top, bottom } = await readSight(page);
  await expect.poll(() => boxOf(page.getByRole('dialog'))).toMatchObject({ top: top + 12, bottom });
  await search(page).blur();
  await expect.poll(() => boxOf(page.getByRole('dialog'))).toMatchObject({ bottom: window.bottom });
});

test('a menu works by keyboard and hands the focus on through the dialog it opens', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openSidebar(page);
  const item = (name: string) => page.getByRole('menuitem', { name });
  await chatRow(page, EGG).press('Shift+F10');
  await expect(item('Share')).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await expect(item('Info')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(chatRow(page, EGG)).toBeFocused();

  await chatRow(page, EGG).click({ button: 'right' });
  await expect(page.getByRole('menu')).toBeInViewport({ ratio: 1 });
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Space');
  await expect(dialog(page, 'Delete chat?')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(chatRow(page, EGG)).toBeFocused();

  await button(page, 'Create New').focus();
  await hold(page, 'Enter');
  await pressNext(item('Music'));
  await expect(page).toHaveURL(/\/studio$/);
  await expect(page.getByRole('menu')).toHaveCount(0);
});

test("Safari's back button takes an open menu away with what was under it", async ({ page, app }) => {
  await page.addInitScript('delete window.CloseWatcher');
  await app.openSignedIn('/chat');
  await openSidebar(page);
  await button(page, 'Create New').click();
  await expect(page.getByRole('menu')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('menu')).toHaveCount(0);
});

test("a finger's long press opens the menu and is no tap", async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openSidebar(page);
  const { x, y } = await boxOf(chatRow(page, EGG));
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd') =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: x + 20, y: y + 20 }],
    });

  await touch('touchStart');
  await expect(page.getByRole('menu')).toBeVisible();
  await touch('touchEnd');
  await page.waitForTimeout(300);
  await expect(page.getByRole('menu')).toBeVisible();
  await expect(chatRow(page, EGG)).not.toHaveAttribute('aria-current');
});

test("a menu takes a screen reader's press in Firefox, a click that no pointer began", async ({ page, app }) => {
  await page.addInitScript(() => addEventListener('pointerdown', (event) => event.stopImmediatePropagation(), true));
  await app.openSignedIn('/chat');
  await openSidebar(page);
  await button(page, 'Create New').click();
  await page.getByRole('menuitem', { name: 'Music' }).click();
  await expect(page).toHaveURL(/\/studio$/);
});
