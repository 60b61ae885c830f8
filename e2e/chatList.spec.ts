import type { Page } from '@playwright/test';
import { DEMO_CHATS } from '../portal/seed/ids.ts';
import type { RunningPortal } from '../portal/startPortal.ts';
import { expectAccessible } from './support/accessibility.ts';
import { button, composer, send, sheetRow, sheetsGone } from './support/chat.ts';
import { centreOf, chatList, dragOver, listRow, rowsTopDown, showTab } from './support/chatList.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';
import { pressNext } from './support/keys.ts';
import { openSidebar } from './support/sidebar.ts';

const folder = (name: string) => ({ id: name.toLowerCase(), name, type: 'chat', share: 'private', show: true });
const patches = ({ control }: RunningPortal) => control.requests({ method: 'PATCH', path: '/api/storage?type=dialog' });
const unfiledHeader = (page: Page) => chatList(page).getByRole('heading', { name: 'CHATS' });
const menuItem = (page: Page, name: string) => page.getByRole('menuitem', { name, exact: true });
const expectRows = (page: Page, rows: string[]) =>
  expect.poll(async () => (await rowsTopDown(page)).slice(0, rows.length)).toEqual(rows);

async function chooseRowAction(page: Page, title: string, action: string) {
  await listRow(page, title).click({ button: 'right' });
  await menuItem(page, action).click();
}

async function chooseFolderAction(page: Page, name: string, action: string) {
  await listRow(page, name).locator('..').getByRole('button', { name: 'Chat actions' }).click();
  await menuItem(page, action).click();
}

async function saveName(page: Page, name: string) {
  await page.getByPlaceholder('Folder name').fill(name);
  await page.keyboard.press('Enter');
  await sheetsGone(page);
}

async function confirmFilter(page: Page, ...choices: string[]) {
  await button(page, 'SORT BY').click();
  for (const name of choices) await page.getByRole('radio', { name }).click();
  await button(page, 'Confirm').click();
  await sheetsGone(page);
}

async function drag(page: Page, title: string, folderName: string) {
  await dragOver(page, listRow(page, title), listRow(page, folderName));
  await page.mouse.up();
}

test.describe('with a few chats', () => {
  test.use({ portalOptions: { seed: 'empty' } });
  test.beforeEach(({ portal: { control } }) => {
    control.patchSettings({ dialogFolders: [folder('Work'), folder('Home')] });
    control.addConversations([
      { id: 'plan-2', title: 'Plan 2', minutesAgo: 1 },
      { id: 'plan-10', title: 'Plan 10', minutesAgo: 2 },
      { id: 'archive', title: 'Archive', minutesAgo: 10_000 },
    ]);
  });

  const addFiller = ({ control }: RunningPortal) =>
    control.addConversations(Array.from({ length: 80 }, (_, n) => ({ title: `Old ${n}.`, minutesAgo: 20_000 + n })));

  test('tabs, sorts and pins, which survive a reload @tablet', async ({ page, app }) => {
    await app.openSignedIn('/chat');
    await openSidebar(page);
    await button(page, 'See more').click();
    await expectRows(page, ['Plan 2', 'Plan 10']);
    await expect(page.getByText('2 Chats')).toBeVisible();
    await confirmFilter(page, 'Oldest first');
    await expectRows(page, ['Plan 10', 'Plan 2']);

    await showTab(page, 'Chats');
    await confirmFilter(page, 'Ascending Title');
    await expectRows(page, ['CHATS', 'Archive', 'Plan 2', 'Plan 10']);
    await chooseRowAction(page, 'Plan 2', 'Pin to sidebar');
    await expectRows(page, ['PINNED', 'Plan 2', 'CHATS', 'Archive', 'Plan 10']);
    await expectAccessible(page);
    await confirmFilter(page, 'Mixed', 'Descending Title');
    await page.reload();
    await expectRows(page, ['Plan 2', 'Plan 10', 'Archive']);
    await showTab(page, 'Recents');
    await expectRows(page, ['Plan 10', 'Plan 2']);
    await button(page, 'Back').click();
    await expect(composer(page)).toBeVisible();
  });

  test('a folder is made, filled, renamed and deleted @tablet', async ({ page, app, portal }) => {
    await app.openSignedIn('/chats');
    await showTab(page, 'Folders');
    portal.control.patchSettings({ dialogFolders: [folder('Elsewhere')] });
    await button(page, '+ New Folder').click();
    await saveName(page, 'Ideas');
    await expectRows(page, ['Elsewhere', 'Ideas', 'CHATS']);

    await chooseRowAction(page, 'Archive', 'Move to folder');
    await sheetRow(page, 'Ideas').click();
    await sheetsGone(page);
    await drag(page, 'Plan 10', 'Ideas');
    await expectRows(page, ['Elsewhere', 'Ideas', 'Plan 10', 'Archive', 'CHATS', 'Plan 2']);
    await expect(page).toHaveURL(/\/chats$/);
    await expectAccessible(page);

    await chooseFolderAction(page, 'Ideas', 'Rename');
    await saveName(page, 'Plans');
    // As if another device had deleted one of its chats.
    portal.control.addFault({ method: 'PATCH', path: '/api/storage?id=archive', status: 404, body: { error: 'Gone' } });
    await chooseFolderAction(page, 'Plans', 'Delete');
    await expectRows(page, ['Elsewhere', 'CHATS']);
    expect(patches(portal).map(({ body }) => body)).toMatchObject([{}, {}, { folderId: null }, { folderId: null }]);
  });

  test('Back leads from a chat to its place far down in the list @tablet', async ({ page, app, portal }) => {
    addFiller(portal);
    await app.openSignedIn('/chats');
    await showTab(page, 'Chats');
    await chatList(page).hover();
    await page.mouse.wheel(0, 1500);
    await listRow(page, 'Old 35.').click();
    await expect(composer(page)).toBeVisible();
    await page.goBack();
    await expect(listRow(page, 'Old 35.')).toBeInViewport({ ratio: 1 });
  });

  test('a drag follows the scrolling list, and Escape calls it off', async ({ page, app, portal }) => {
    addFiller(portal);
    portal.control.addConversation({ title: 'Filed', folderId: 'home' });
    await app.openSignedIn('/chats');
    await showTab(page, 'Folders');
    await dragOver(page, listRow(page, 'Plan 2'), listRow(page, 'Work'));
    await expect(page.getByTestId('drop-highlight')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByText('Press and drag onto a folder to move')).toBeHidden();
    await page.mouse.up();

    await listRow(page, 'Home').click();
    await page.mouse.wheel(0, 60);
    await expect(listRow(page, 'Work')).not.toBeInViewport();
    await dragOver(page, listRow(page, 'Filed'), unfiledHeader(page));
    await page.mouse.up();
    await expect.poll(() => patches(portal).map(({ body }) => body)).toEqual([{ folderId: null }]);

    await page.mouse.wheel(0, 2500);
    await dragOver(page, listRow(page, 'Old 52.'), listRow(page, 'Old 53.'));
    await page.mouse.wheel(0, -5000);
    await expect(listRow(page, 'Work')).toBeInViewport({ ratio: 1 });
    await expect(listRow(page, 'Old 52.')).toBeInViewport();
    const work = (await listRow(page, 'Work').boundingBox())!;
    await page.mouse.move(work.x + 50, work.y + 20);
    await page.mouse.up();
    await expectRows(page, ['Work', 'Old 52.', 'Home']);
  });

  test('a finger scrolls, opens the menu or drags', async ({ page, app, portal }) => {
    addFiller(portal);
    await app.openSignedIn('/chats');
    await showTab(page, 'Folders');
    const devtools = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', point?: { x: number; y: number }) =>
      devtools.send('Input.dispatchTouchEvent', { type, touchPoints: point ? [point] : [] });
    const row = listRow(page, 'Archive');
    const [from, to] = [await centreOf(row), await centreOf(listRow(page, 'Home'))];
    const atRest = await row.boundingBox();
    const restOnRow = async () => {
      // A trial click would scroll the list while a closing menu still covers the row.
      await expect(page.getByRole('menu', { includeHidden: true })).toHaveCount(0);
      await expect.poll(() => row.boundingBox()).toEqual(atRest);
      await touch('touchStart', from);
      await expect(row.locator('../..')).toHaveCSS('scale', '1.04');
    };

    await restOnRow();
    await touch('touchEnd');
    await expect(menuItem(page, 'Move to folder')).toBeVisible();
    await page.keyboard.press('Escape');

    await restOnRow();
    await touch('touchMove', to);
    await expect(page.getByTestId('drop-highlight')).toBeVisible();
    await touch('touchCancel');
    await expect(page.getByTestId('drop-highlight')).toBeHidden();

    await restOnRow();
    await touch('touchMove', to);
    await touch('touchEnd');
    await expectRows(page, ['Work', 'Home', 'Archive', 'CHATS']);

    const start = await centreOf(listRow(page, 'Plan 10'));
    // Sent at once: with waits in between, a busy machine would turn the swipe into a long press.
    await Promise.all([
      touch('touchStart', start),
      touch('touchMove', { x: start.x, y: start.y - 40 }),
      touch('touchMove', to),
      touch('touchEnd'),
    ]);
    await expect(listRow(page, 'Work')).not.toBeInViewport();
    expect(patches(portal).map(({ body }) => body)).toEqual([{ folderId: 'home' }]);
  });

  test('what the portal refuses is undone, and an error says why', async ({ page, app, portal: { control } }) => {
    const refusePatchOf = (id: string) =>
      control.addFault({
        method: 'PATCH',
        path: `/api/storage?id=${id}`,
        times: 1,
        status: 500,
        body: { error: 'Locked' },
      });
    control.addFault({ path: '/api/storage?type=index', status: 500, body: { error: 'The index is down' } });
    await app.openSignedIn('/chats');
    await expect(page.getByRole('alert')).toHaveText('The index is down');
    await expect(page.getByText(/No recent chats|0 Chats/)).toHaveCount(0);
    control.clearFaults();
    await button(page, 'Try again').click();

    await showTab(page, 'Folders');
    refusePatchOf('plan-2');
    const releasePatch = await holdRequests(page, 'PATCH', /id=plan-2/);
    await drag(page, 'Plan 2', 'Work');
    await drag(page, 'Archive', 'Home');
    releasePatch();
    await expect(page.getByRole('alert')).toHaveText('Locked');
    await expectRows(page, ['Work', 'Home', 'Archive', 'CHATS', 'Plan 2']);

    refusePatchOf('plan-10');
    await chooseRowAction(page, 'Plan 10', 'Move to folder');
    await sheetRow(page, 'Home').click();
    await sheetsGone(page);
    await expect(page.getByRole('alert')).toHaveText('Locked');

    await drag(page, 'Plan 10', 'Home');
    await expect(page.getByLabel('Saving…')).toBeHidden();
    refusePatchOf('archive');
    await chooseFolderAction(page, 'Home', 'Delete');
    await expect(page.getByRole('alert')).toHaveText('Something went wrong. Please try again.');
    await expectRows(page, ['Work', 'Home', 'Archive', 'CHATS']);
  });

  test('a chat that was moved before it was opened keeps the privacy preview', async ({ page, app, portal }) => {
    portal.control.patchSettings({ orvaneMode: 'preview' });
    await app.openSignedIn('/chats');
    await showTab(page, 'Folders');
    await drag(page, 'Archive', 'Work');
    await expectRows(page, ['Work', 'Archive']);
    await listRow(page, 'Archive').click();
    await button(page, 'Open chat settings').click();
    await expect(page.getByRole('dialog')).toContainText('Work');
    await page.keyboard.press('Escape');
    await sheetsGone(page);
    await send(page, 'Write to kim@example.com');
    await expect(page.getByRole('dialog', { name: 'Privacy preview' })).toBeVisible();
  });

  test('the keyboard alone moves a chat into a folder', async ({ page, app }) => {
    await app.openSignedIn('/chats');
    await page.getByRole('tab', { name: 'Recents' }).press('ArrowRight');
    await page.keyboard.press('Enter');
    await expect(unfiledHeader(page)).toBeVisible();
    await listRow(page, 'Archive').press('Shift+F10');
    await menuItem(page, 'Move to folder').press('Enter');
    await pressNext(sheetRow(page, 'Work'));
    await sheetsGone(page);
    await expectRows(page, ['Work', 'Archive', 'Home']);
    await pressNext(listRow(page, 'Archive'));
    await expect(page).toHaveURL(/\/chat$/);
  });
});

test('a multi-model conversation, which has no screen, leads to the open chat and its draft', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await composer(page).fill('Half a thought');
  await openSidebar(page);
  await button(page, 'See more').click();
  await listRow(page, 'Three takes on the launch slogan').click();
  await expect(page).toHaveURL(/\/chat$/);
  await expect(page.locator('textarea')).toHaveValue('Half a thought');
});

test('a conversation is read by its address and continued in the chat @tablet', async ({ page, app }) => {
  await app.openSignedIn('/conversations/unknown');
  await expect(page.getByRole('alert')).toContainText(/not found/i);
  await expect(page.getByText(/\d messages/)).toHaveCount(0);

  await app.open(`/conversations/${DEMO_CHATS.short}`);
  await expect(page.getByText('2 messages')).toBeVisible();
  await expect(page.getByRole('article')).toHaveCount(2);
  await expectAccessible(page);
  await button(page, 'Continue in Chat').click();
  await expect(composer(page)).toBeVisible();
  await expect(page.getByRole('article')).toHaveCount(2);
});

test('a right click opens the menu at the pointer @tablet-only', async ({ page, app }) => {
  await app.openSignedIn('/chats');
  const pointer = await centreOf(listRow(page, 'Boiling an egg'));
  await page.mouse.click(pointer.x, pointer.y, { button: 'right' });
  await expect(page.getByRole('menu')).toBeVisible();
  expect((await page.getByRole('menu').boundingBox())?.x).toBeCloseTo(pointer.x, -1);
});
