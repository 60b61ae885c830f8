import { expect, test } from '../support/fixtures.ts';
import { chatRow, chooseChatAction, openSidebar } from '../support/sidebar.ts';
import { screenshot } from './screenshot.ts';

const TITLE = 'Heat pump or gas boiler';

test.beforeEach(async ({ page, app, portal, language, t }) => {
  portal.control.patchSettings({ preferredLanguage: language });
  await app.openSignedIn('/chat');
  await openSidebar(page, t('common.frame.openNavigation'));
});

test('the sidebar, its menus, rename and delete', async ({ page, portal, t }) => {
  await chatRow(page, TITLE).click();
  await screenshot(page, 'sidebar-chosen');
  await openSidebar(page, t('common.frame.openNavigation'));
  await screenshot(page, 'sidebar');

  await page.getByRole('button', { name: t('common.mobileNav.createNew') }).click();
  await screenshot(page, 'sidebar-create-new');
  await page.keyboard.press('Escape');

  await chatRow(page, TITLE).click({ button: 'right' });
  await screenshot(page, 'sidebar-menu');
  await page.getByRole('menuitem', { name: t('common.chatList.actions.rename') }).click();
  portal.control.switchOn('dialog-patch-500');
  await page.getByRole('button', { name: t('common.chat.settings.folder.save') }).click();
  await screenshot(page, 'sidebar-rename-refused');
  await page.keyboard.press('Escape');

  await chooseChatAction(page, TITLE, t('common.chatList.actions.delete'));
  await screenshot(page, 'sidebar-delete');
});

test('sharing and the statistics', async ({ page, t }) => {
  // Not every desktop browser has a share sheet, and the button for it belongs in the picture.
  await page.evaluate(() => Object.assign(navigator, { share: async () => {} }));
  await chooseChatAction(page, TITLE, t('common.chat.messageActions.share'));
  await screenshot(page, 'sidebar-share');
  await page.getByRole('button', { name: t('common.chatList.share.expiry.day7') }).click();
  await expect(page.getByText(t('common.chatList.share.privateHint'))).toBeVisible();
  await screenshot(page, 'sidebar-share-link');
  await page.keyboard.press('Escape');

  await chooseChatAction(page, TITLE, t('common.chat.messageActions.info'));
  await screenshot(page, 'sidebar-stats');
  await page.getByText('Tool Execution').scrollIntoViewIfNeeded();
  await screenshot(page, 'sidebar-stats-end');
});
