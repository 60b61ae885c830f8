import { expect, test } from '../support/fixtures.ts';
import { messageRows, openChatByTitle } from '../support/messageList.ts';
import { screenshot } from './screenshot.ts';

const CHATS = {
  markdown: 'Postgres index cheat sheet',
  tools: 'Trip to Lisbon',
  reasoning: 'The two-door riddle',
  stopped: 'Quarterly report',
  long: 'Portuguese practice',
  branches: 'Sorting in TypeScript',
};

test('the empty chat, each kind of message, and their menus', async ({ page, app, portal, language, t }) => {
  portal.control.patchSettings({ preferredLanguage: language, simplifiedChatView: false });
  await app.openSignedIn('/chat');
  await expect(page.getByText(/^(Hi|Hallo) Ada$/)).toBeVisible();
  await screenshot(page, 'messages-empty');

  for (const [name, title] of Object.entries(CHATS)) {
    await openChatByTitle(page, title, t('common.frame.openNavigation'));
    await screenshot(page, `messages-${name}`);
  }

  await messageRows(page).getByRole('button', { name: 'Plan 2' }).click();
  await screenshot(page, 'messages-bubble-menu');
  await page.keyboard.press('Escape');
  await page
    .getByRole('button', { name: t('common.chat.messageActions.copy'), exact: true })
    .last()
    .click();
  await screenshot(page, 'messages-copy-menu');
});
