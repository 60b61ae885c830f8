import { button, closeSheet } from '../support/chat.ts';
import { expect, test } from '../support/fixtures.ts';
import { finishedMarker, wheelUntil } from '../support/media.ts';
import { openChatByTitle } from '../support/messageList.ts';
import { screenshot } from './screenshot.ts';

test('each media card, the full-screen picture and the speech options', async ({ page, app, portal, language, t }) => {
  portal.control.patchSettings({ preferredLanguage: language });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Poster ideas', t('common.frame.openNavigation'));
  await expect(page.getByRole('progressbar', { name: /./ }).last()).toHaveAttribute('aria-valuenow', /\d/);
  await screenshot(page, 'chat-media-runs');

  await button(page, t('common.chat.messageActions.audio')).last().click();
  await button(page, t('common.chat.messageActions.ttsOptionsTitle')).click();
  await screenshot(page, 'chat-media-speech');
  await closeSheet(page);

  const play = button(page, t('common.ui.player.play'));
  await wheelUntil(page, page.getByRole('slider'), -100);
  await play.click();
  await button(page, t('common.ui.player.skipForward')).click();
  await screenshot(page, 'chat-media-players');

  await wheelUntil(page, page.getByText('Design a poster'), -400);
  await screenshot(page, 'chat-media-picture');
  await page.getByRole('img', { name: /lighthouse/ }).click();
  await screenshot(page, 'chat-media-fullscreen');
});

test('a run, a track and a video that fail', async ({ page, app, portal, language, t }) => {
  const markers = [
    '[MEDIA:image:gone]',
    finishedMarker(portal, 'music', 'Rain'),
    finishedMarker(portal, 'video', 'Sun'),
  ];
  portal.control.patchSettings({ preferredLanguage: language });
  portal.control.addConversation({ title: 'Rainy day', messages: ['All three, please.', markers.join('')] });
  portal.control.addFault({ path: '/api/music/*', status: 200, body: 'No music' });
  portal.control.addFault({ path: '/api/video/*', status: 200, body: 'No video' });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Rainy day', t('common.frame.openNavigation'));
  await button(page, t('common.ui.player.playVideo')).click();
  await button(page, t('common.ui.player.play')).click();
  await expect(page.getByText(t('common.chat.inlineMedia.playbackFailed'))).toHaveCount(2);
  await screenshot(page, 'chat-media-failed');
});
