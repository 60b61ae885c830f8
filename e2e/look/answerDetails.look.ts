import { openActivity, revealRow, sheetButton } from '../support/answerDetails.ts';
import { closeSheet, composer } from '../support/chat.ts';
import { expect, test } from '../support/fixtures.ts';
import { openChatByTitle } from '../support/messageList.ts';
import { expandSheet, screenshot } from './screenshot.ts';

test.beforeEach(async ({ app, portal, language }) => {
  portal.control.patchSettings({ preferredLanguage: language, simplifiedChatView: false });
  await app.openSignedIn('/chat');
});

test('the activity card while it thinks, and after a failed tool', async ({ page, t }) => {
  await composer(page).fill('think tools slow');
  await page.getByRole('button', { name: t('common.chat.composer.send') }).click();
  await expect(page.getByText('nothing to work out')).toBeVisible();
  await screenshot(page, 'answer-thinking');

  await openChatByTitle(page, 'Supplier check', t('common.frame.openNavigation'));
  const answer = await revealRow(page, 'names no volume');
  await openActivity(answer, 'Calculator');
  await screenshot(page, 'answer-tool');
  await answer.getByRole('button', { name: t('common.chat.activity.title.web') }).click();
  await sheetButton(page, t('common.chat.toolOutput.websearch.rawResults')).click();
  await screenshot(page, 'answer-search-unreadable');
});

test('the sources', async ({ page, t }) => {
  await openChatByTitle(page, 'Trip to Lisbon', t('common.frame.openNavigation'));
  await openActivity(await revealRow(page, 'both open on Sundays'), t('common.chat.activity.title.webget'));
  await screenshot(page, 'answer-sources');
  await sheetButton(page, '(1)').click();
  await sheetButton(page, 'example.net').click();
  await screenshot(page, 'answer-source');
  await closeSheet(page);

  await openActivity(await revealRow(page, 'red metro line'), t('common.chat.activity.title.web'));
  await screenshot(page, 'answer-search');
});

test('the information and the report', async ({ page, t }) => {
  await openChatByTitle(page, 'Quarterly report', t('common.frame.openNavigation'));
  const question = await revealRow(page, 'Compare these two quarters');
  await question.getByRole('button').first().click();
  await page.getByRole('menuitem', { name: t('common.chat.messageActions.info') }).click();
  await expandSheet(page, t);
  await screenshot(page, 'answer-info-question');
  await closeSheet(page);

  const answer = await revealRow(page, 'Revenue rose');
  await answer.getByRole('button', { name: t('common.chat.messageActions.info') }).click();
  await expandSheet(page, t);
  await screenshot(page, 'answer-info');
  await closeSheet(page);

  await answer.getByRole('button', { name: t('common.chat.messageActions.flag') }).click();
  await screenshot(page, 'answer-report');
  await sheetButton(page, t('common.chat.flagMessage.submit')).click();
  await screenshot(page, 'answer-report-blank');
});
