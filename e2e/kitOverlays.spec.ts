// What only a real browser shows of sheets, menus and dialogs: focus, keys, drags and sizes.
import { expect, type Locator, type Page, test } from '@playwright/test';
import { imitateIPhone, readSight } from './support/iPhone.ts';
import { hold, pressNext } from './support/keys.ts';
import { openKit } from './support/openKit.ts';

test.beforeEach(({ page }) => openKit(page));

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });
const boxOf = (locator: Locator) => locator.evaluate((element) => element.getBoundingClientRect().toJSON());

async function dragHandle(page: Page, sheet: Locator, distance: number): Promise<void> {
  await sheet.hover({ position: { x: 100, y: 12 } });
  const { x, y } = await boxOf(sheet);
  await page.mouse.down();
  await page.mouse.move(x + 100, y + 12 + distance, { steps: 4 });
  await page.mouse.up();
}

test('a sheet holds the focus, Escape closes only the topmost, and the focus returns', async ({ page }) => {
  const rename = dialog(page, 'Rename chat');
  await button(page, 'Auto sheet').press('Enter');
  await expect(rename.getByRole('textbox')).toBeFocused();
  await rename.getByRole('textbox').fill('Porto');
  for (const key of ['Tab', 'Shift+Tab']) {
    for (let presses = 0; presses < 6; presses++) {
      await page.keyboard.press(key);
      await expect(rename.locator(':focus')).toHaveCount(1);
    }
  }

  await button(page, 'Choose a folder').press('Enter');
  await expect(dialog(page, 'Move to folder')).toBeFocused();
  await expect(rename).not.toBeInViewport();
  await page.keyboard.press('Escape');
  await expect(dialog(page, 'Move to folder')).toHaveCount(0);
  await expect(button(page, 'Choose a folder')).toBeFocused();
  await expect(rename.getByRole('textbox')).toHaveValue('Porto');

  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(button(page, 'Auto sheet')).toBeFocused();
});

test("Android's back gesture closes the topmost sheet only", async ({ page }) => {
  // Chromium takes an Escape that reaches no listener for the same request to close.
  await page.evaluate(() => {
    const ignore = (event: KeyboardEvent) => event.stopImmediatePropagation();
    for (const type of ['keydown', 'keyup'] as const) window.addEventListener(type, ignore, true);
  });
  await button(page, 'Auto sheet').click();
  await button(page, 'Choose a folder').click();
  await page.keyboard.press('Escape');
  await expect(dialog(page, 'Move to folder')).toHaveCount(0);
  await expect(dialog(page, 'Rename chat')).toBeInViewport();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('every way to close a sheet reports it once', async ({ page }) => {
  const rename = dialog(page, 'Rename chat');
  const ways = [
    () => button(page, 'Save').click(),
    () => button(page, 'Close sheet backdrop').click({ position: { x: 20, y: 20 } }),
    () => dragHandle(page, rename, 150),
  ];
  for (const [index, close] of ways.entries()) {
    await button(page, 'Auto sheet').click();
    await close();
    await expect(rename).toHaveCount(0);
    await expect(page.getByText(`onClose: ${index + 1}`)).toBeVisible();
  }
});

test(
  'a snap sheet is at most 640 wide, moves between its stops and scrolls',
  { tag: '@tablet' },
  async ({ page, viewport }) => {
    const { width, height } = viewport ?? { width: 0, height: 0 };
    const sheet = dialog(page, 'Move to folder');
    const expectTop = (y: number) => expect.poll(() => boxOf(sheet)).toMatchObject({ y, bottom: height });
    await button(page, 'Snap sheet').click();
    await expectTop(height / 2);
    expect(await boxOf(sheet)).toMatchObject({ width: Math.min(width, 640), x: Math.max(0, (width - 640) / 2) });

    await dragHandle(page, sheet, -300);
    await expectTop(12);
    await button(page, 'Change sheet height').press('Enter');
    await expectTop(height / 2);
    await sheet.getByRole('textbox').click();
    await expectTop(12);

    await page.mouse.wheel(0, 5000);
    await expect(button(page, 'Folder 40')).toBeInViewport();
  },
);

test("above an iPhone's keyboard a sheet keeps to what is in sight, and its backdrop to the page", async ({ page }) => {
  await imitateIPhone(page);
  await openKit(page);
  const window = await boxOf(page.locator('html'));
  const backdrop = button(page, 'Close sheet backdrop');

  await button(page, 'Auto sheet').tap();
  const rename = dialog(page, 'Rename chat');
  await expect.poll(async () => (await readSight(page)).top).toBeGreaterThan(0);
  await expect.poll(() => boxOf(rename)).toMatchObject({ bottom: (await readSight(page)).bottom });
  expect(await boxOf(backdrop)).toMatchObject({ top: 0, bottom: window.bottom });
  await button(page, 'Save').tap();
  await expect(rename).toHaveCount(0);

  await button(page, 'Snap sheet').tap();
  const folders = dialog(page, 'Move to folder');
  await folders.getByRole('textbox').tap();
  await expect.poll(async () => (await readSight(page)).bottom).toBeLessThan(window.bottom);
  const { top, bottom } = await readSight(page);
  await expect.poll(() => boxOf(folders)).toMatchObject({ top: top + 12, bottom });
  await folders.getByRole('textbox').blur();
  await expect.poll(() => boxOf(folders)).toMatchObject({ bottom: window.bottom });
});

test('a menu works by keyboard and hands the focus on through the dialog it opens', async ({ page }) => {
  const item = (name: string) => page.getByRole('menuitem', { name });
  const row = button(page, 'Hold or right-click me');
  await row.press('Shift+F10');
  await expect(item('Info')).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await expect(item('Pin to sidebar')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(row).toBeFocused();

  await row.click({ button: 'right' });
  await expect(page.getByRole('menu')).toBeInViewport({ ratio: 1 });
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Space');
  await expect(dialog(page, 'Delete chat?')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(row).toBeFocused();

  await button(page, 'More').focus();
  await hold(page, 'Enter');
  await pressNext(item('Pin to sidebar'));
  await expect(page.getByText('Action: pin')).toBeVisible();
  await expect(page.getByRole('menu')).toHaveCount(0);
});

test('a long press opens the menu and is no tap', async ({ page, hasTouch }) => {
  const row = button(page, 'Hold or right-click me');
  await row.hover();
  const { x, y } = await boxOf(row);
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd') =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: x + 20, y: y + 20 }],
    });

  await (hasTouch ? touch('touchStart') : page.mouse.down());
  await expect(page.getByRole('menu')).toBeVisible();
  await (hasTouch ? touch('touchEnd') : page.mouse.up());
  await page.waitForTimeout(300);
  await expect(page.getByRole('menu')).toBeVisible();
  await expect(page.getByText('Action: none')).toBeVisible();

  await page.mouse.click(5, 5);
  await (hasTouch ? row.tap() : row.click());
  await expect(page.getByText('Action: open')).toBeVisible();
});

test('choices and switches work by keyboard', async ({ page }) => {
  await page.getByRole('radio', { name: 'Medium' }).press('ArrowRight');
  await page.keyboard.press('Space');
  await expect(page.getByRole('radio', { name: 'High' })).toBeChecked();
  await pressNext(page.getByRole('switch', { name: 'Memory' }), 'Space');
  await expect(page.getByRole('switch', { name: 'Memory' })).not.toBeChecked();
});
