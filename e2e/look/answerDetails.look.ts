import { openActivity, revealRow, sheetButton } from '../support/answerDetails.ts';
import { closeSheet, composer } from '../support/chat.ts';
import { expect, test } from '../support/fixtures.ts';
import { messageRow, openChatByTitle } from '../support/messageList.ts';
import { screenshot } from './screenshot.ts';

test('the activity card, sources, information and the report', async ({ page, app, portal, language, t }) => {
  portal.control.patchSettings({ preferredLanguage: language, simplifiedChatView: false });
  const open = (title: string) => openChatByTitle(page, title, t('common.frame.openNavigation'));
  const action = (text: string, name: 'info' | 'flag') =>
    messageRow(page, text).getByRole('button', { name: t(`common.chat.messageActions.${name}`), exact: true });
  await app.openSignedIn('/chat');
  await composer(page).fill('think tools slow');
  await page.getByRole('button', { name: t('common.chat.composer.send') }).click();
  await expect(page.getByText('nothing to work out')).toBeVisible();
  await screenshot(page, 'answer-thinking');

  await open('Supplier check');
  await openActivity(messageRow(page, 'names no volume'), 'Calculator');
  await screenshot(page, 'answer-tool');

  await open('Trip to Lisbon');
  await openActivity(await revealRow(page, 'both open on Sundays'), t('common.chat.activity.title.webget'));
  await screenshot(page, 'answer-sources');
  await sheetButton(page, '(1)').click();
  await sheetButton(page, 'example.net').click();
  await screenshot(page, 'answer-source');
  await closeSheet(page);

  await open('Quarterly report');
  await action('Revenue rose', 'info').click();
  await sheetButton(page, t('common.ui.resizeSheet')).click();
  await screenshot(page, 'answer-info');
  await closeSheet(page);
  await action('Revenue rose', 'flag').click();
  await screenshot(page, 'answer-report');
  await sheetButton(page, t('common.chat.flagMessage.submit')).click();
  await screenshot(page, 'answer-report-blank');
});
