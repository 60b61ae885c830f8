// What lies behind an answer, by keyboard alone, in German and in the dark.
import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from './support/accessibility.ts';
import { revealRow, sheetButton } from './support/answerDetails.ts';
import { pressByKeyboard, tabTo } from './support/authScreens.ts';
import { button, closeSheet, sheetsGone } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { expectSounding, finishedMarker } from './support/media.ts';
import { sheet } from './support/mentions.ts';
import { openChatByTitle } from './support/messageList.ts';

test.use({ locale: 'de-DE', colorScheme: 'dark' });
test.describe.configure({ timeout: 120_000 });

test.beforeEach(({ portal }) => portal.control.patchSettings({ preferredLanguage: 'de', simplifiedChatView: false }));

async function expectSheet(page: Page, text: string): Promise<void> {
  await expect(sheet(page)).toContainText(text);
  await expectAccessible(page);
}

const named = (row: Locator, name: string | RegExp) => row.getByRole('button', { name });

test('the activity card and its sources', async ({ page, app, t }) => {
  const usedOneTool = t('common.chat.activity.header.usedTools', { count: 1 });
  const technical = t('common.chat.toolOutput.showTechnical');
  const back = sheetButton(page, t('common.mobileSettings.back'));
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Heat pump or gas boiler', t('common.frame.openNavigation'));
  const calculated = await revealRow(page, 'That assumes');
  await pressByKeyboard(named(calculated, usedOneTool));
  await pressByKeyboard(named(calculated, 'Calculator'));
  await expect(calculated).toContainText('(1980.0, 1296.0)');
  await pressByKeyboard(named(calculated, technical));
  await expect(calculated).toContainText('tool_name:');
  await expectAccessible(page);

  await openChatByTitle(page, 'Trip to Lisbon', t('common.frame.openNavigation'));
  const fetched = await revealRow(page, 'both open on Sundays');
  const fetchLine = named(fetched, t('common.chat.activity.title.webget'));
  await pressByKeyboard(named(fetched, usedOneTool));
  await pressByKeyboard(fetchLine);
  await expectSheet(page, 'Tile museum');
  await pressByKeyboard(sheetButton(page, '(1)'));
  await pressByKeyboard(sheetButton(page, 'example.net'));
  await tabTo(sheet(page).getByRole('link'));
  await pressByKeyboard(sheetButton(page, technical));
  await expectSheet(page, 'tool_name:');
  await pressByKeyboard(back);
  await pressByKeyboard(back);
  await expect(sheet(page)).toContainText('Tile museum');
  await closeSheet(page);
  await expect(fetchLine).toBeFocused();
});

test('the information of an answer and of a question, the statistics and a report', async ({
  page,
  app,
  portal,
  t,
}) => {
  const info = t('common.chat.messageActions.info');
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Quarterly report', t('common.frame.openNavigation'));
  const answer = await revealRow(page, 'Revenue rose');
  await pressByKeyboard(page.getByRole('button', { name: 'Compare these two quarters' }));
  await expect(page.getByRole('menuitem').first()).toBeFocused();
  await page.keyboard.press('End');
  await page.keyboard.press('Enter');
  await expectSheet(page, 'Q3 figures.csv');
  await closeSheet(page);

  await pressByKeyboard(named(answer, info));
  await expectSheet(page, t('common.chat.messageInfo.orvaneEncryption'));
  await pressByKeyboard(sheetButton(page, t('common.chat.messageInfo.conversationStats')));
  await expect(page.getByRole('dialog', { includeHidden: true })).toHaveText([/Quarterly report/]);
  await expectAccessible(page);
  await closeSheet(page);
  await expect(named(answer, info)).toBeFocused();

  const flag = named(answer, t('common.chat.messageActions.flag'));
  await pressByKeyboard(flag);
  await tabTo(page.getByRole('radio').first());
  for (const key of ['ArrowDown', 'Space']) await page.keyboard.press(key);
  await expectSheet(page, t('common.chat.flagMessage.reasonLabel'));
  await tabTo(sheet(page).getByRole('textbox'));
  await page.keyboard.type('Zu drastisch.');
  await expectSheet(page, t('common.chat.flagMessage.changeReason'));
  // Leaving the field brings the list of reasons back, which pushes the buttons down.
  const submit = sheetButton(page, t('common.chat.flagMessage.submit'));
  await tabTo(submit);
  await expect(submit).toBeInViewport();
  await page.keyboard.press('Enter');
  await sheetsGone(page);
  await expect(flag).toBeFocused();
  expect(portal.control.readRecords('tickets')).toMatchObject([
    { description: 'Zu drastisch.', metadata: { complaint_reason: 'violence' } },
  ]);
});

test('a picture, a track, a video and the speech', async ({ page, app, portal, t }) => {
  const markers = (['image', 'music', 'video'] as const).map((type) => finishedMarker(portal, type, 'Rain'));
  portal.control.addConversation({ title: 'Rainy day', messages: ['Hi', `Here ${markers.join('')}`] });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Rainy day', t('common.frame.openNavigation'));
  await pressByKeyboard(button(page, t('common.chat.inlineMedia.openFullscreen')));
  await tabTo(button(page, t('common.chat.inlineMedia.share')));
  await expectAccessible(page);
  await closeSheet(page);

  await pressByKeyboard(button(page, t('common.ui.player.play')));
  await expect(button(page, t('common.ui.player.pause'))).toBeFocused();
  await expectAccessible(page);
  await pressByKeyboard(button(page, t('common.ui.player.playVideo')));
  await expect(page.locator('video')).toBeFocused();

  await pressByKeyboard(button(page, t('common.chat.messageActions.audio')));
  await expect(button(page, t('common.chat.messageActions.ttsStop'))).toBeFocused();
  await pressByKeyboard(button(page, t('common.chat.messageActions.ttsOptionsTitle')));
  await expectSheet(page, t('common.chat.messageActions.ttsDownloadMp3'));
  await closeSheet(page);
  await expectSounding(page, 0);
  await expect(button(page, t('common.chat.messageActions.audio'))).toBeFocused();
});
