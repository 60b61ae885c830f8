import { button, closeSheet } from '../support/chat.ts';
import { test } from '../support/fixtures.ts';
import { openChatByTitle } from '../support/messageList.ts';
import { openSidebar } from '../support/sidebar.ts';
import { screenshot } from './screenshot.ts';

test('what runs out of room first in a small window', async ({ page, app, portal, language, t }) => {
  portal.control.patchSettings({ preferredLanguage: language, simplifiedChatView: false });
  await app.open();
  await button(page, t('common.mobileAuth.entry.login')).waitFor();
  await screenshot(page, 'tight-hub');
  await button(page, t('common.mobileAuth.entry.enterprise')).click();
  await screenshot(page, 'tight-enterprise');

  await app.openSignedIn('/chat');
  await openSidebar(page, t('common.frame.openNavigation'));
  await screenshot(page, 'tight-sidebar');
  await page.keyboard.press('Escape');
  await openChatByTitle(page, 'Boiling an egg', t('common.frame.openNavigation'));

  const sheets = {
    add: t('common.chat.composer.openChatSettings'),
    share: t('common.chat.messageActions.share'),
    info: t('common.chat.messageActions.info'),
  };
  for (const [name, label] of Object.entries(sheets)) {
    await button(page, label).click();
    await screenshot(page, `tight-${name}`);
    await closeSheet(page);
  }
  await button(page, t('common.chat.openConversationSettings')).click();
  await screenshot(page, 'tight-settings');
  await page.getByRole('button', { name: t('common.chat.selectModel') }).click();
  await screenshot(page, 'tight-models');
});
