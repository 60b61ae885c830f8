import { DEMO_CHATS } from '../../portal/seed/ids.ts';
import { dragOver, listRow, showTab } from '../support/chatList.ts';
import { expect, test } from '../support/fixtures.ts';
import { screenshot } from './screenshot.ts';

test.beforeEach(({ portal, language }) => portal.control.patchSettings({ preferredLanguage: language }));

test('the chat list: its tabs, a drag and the filter', async ({ page, app, portal, t }) => {
  await app.openSignedIn('/chats');
  await expect(listRow(page, 'Boiling an egg')).toBeVisible();
  await screenshot(page, 'chat-list-recents');

  await showTab(page, t('common.chatList.tabs.folders'));
  await listRow(page, 'Work').hover();
  await page.mouse.wheel(0, 5000);
  await screenshot(page, 'chat-list-folders-end');
  await page.mouse.wheel(0, -5000);
  await listRow(page, 'Work').click();
  await dragOver(page, listRow(page, 'Sorting in TypeScript'), listRow(page, 'Work'));
  await screenshot(page, 'chat-list-drag');
  portal.control.switchOn('dialog-patch-500');
  await page.mouse.up();
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'chat-list-move-refused');

  await showTab(page, t('common.chatList.tabs.chats'));
  await screenshot(page, 'chat-list-chats');
  await page.getByRole('button', { name: t('common.chatList.filter.sortBy') }).click();
  await screenshot(page, 'chat-list-filter');
});

test('a conversation, read only', async ({ page, app }) => {
  await app.openSignedIn(`/conversations/${DEMO_CHATS.markdown}`);
  await expect(page.getByRole('article').first()).toBeVisible();
  await screenshot(page, 'conversation-read-only');
});

test('the sheets of the folders tab', async ({ page, app, t }) => {
  await app.openSignedIn('/chats');
  await showTab(page, t('common.chatList.tabs.folders'));
  await page.getByRole('button', { name: t('common.chatList.filter.sortBy') }).click();
  await screenshot(page, 'chat-list-folders-filter');
  await page.getByRole('button', { name: t('common.chatList.filter.confirm') }).click();
  await listRow(page, 'Boiling an egg').click({ button: 'right' });
  await page.getByRole('menuitem', { name: t('common.chatList.actions.move') }).click();
  await screenshot(page, 'chat-list-move');
});

test.describe(() => {
  test.use({ portalOptions: { seed: 'empty' } });

  test('the chat list of a new account, and one that fails', async ({ page, app, portal, t }) => {
    await app.openSignedIn('/chats');
    await expect(page.getByText(t('common.chatList.empty.recents'))).toBeVisible();
    await screenshot(page, 'chat-list-empty');
    portal.control.addFault({ path: '/api/storage?type=index', status: 500, body: { error: 'The index is down' } });
    await page.reload();
    await expect(page.getByRole('alert')).toBeVisible();
    await screenshot(page, 'chat-list-failed');
  });
});
