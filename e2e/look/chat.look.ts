import { DEMO_CHATS } from '../../portal/seed/ids.ts';
import { button, composer } from '../support/chat.ts';
import { expect, test } from '../support/fixtures.ts';
import { messageRow } from '../support/messageList.ts';
import { openSidebar } from '../support/sidebar.ts';
import { screenshot } from './screenshot.ts';

const ANSWER = 'Here is a first draft:\n\n> Dear Kim, the report is attached.\n\nShall I make it more formal?';

test.beforeEach(({ portal, language }) => portal.control.patchSettings({ preferredLanguage: language }));

test('a new chat, from the privacy preview to a stopped answer', async ({ page, app, portal, t }) => {
  portal.control.patchSettings({ orvaneMode: 'preview' });
  portal.control.scriptAnswer({ text: ANSWER, holdAfter: ANSWER.indexOf(' more formal') });
  portal.control.switchOn('chat-500');
  await app.openSignedIn('/chat');
  await expect(composer(page)).toBeVisible();
  await screenshot(page, 'chat-empty');

  await composer(page).fill('Write to kim@example.com, or call +49 170 1234567');
  await button(page, t('common.chat.composer.send')).click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await screenshot(page, 'chat-privacy-preview');

  await button(page, t('common.chat.orvane.confirmSend')).click();
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'chat-refused');

  await button(page, t('common.chat.errors.retrySend')).click();
  await expect(messageRow(page, 'Shall I make it')).toBeVisible();
  await screenshot(page, 'chat-streaming');
  await button(page, t('common.chat.composer.stop')).click();
  await screenshot(page, 'chat-stopped');
});

test('a conversation that loads, and an edit in it', async ({ page, app, portal, t }) => {
  portal.control.patchSettings({ selectedConversation: DEMO_CHATS.branched, simplifiedChatView: false });
  portal.control.switchOn('dialog-read-slow', 1);
  await app.openSignedIn('/chat');
  await expect(page.getByRole('progressbar', { name: t('common.chat.turn.loadingConversation') })).toBeVisible();
  await screenshot(page, 'chat-loading');

  await page
    .getByRole('article', { name: t('common.chat.messages.fromUser') })
    .last()
    .getByRole('button')
    .first()
    .click();
  await page.getByRole('menuitem', { name: t('common.chat.messageActions.edit') }).click();
  await screenshot(page, 'chat-editing');
});

test('a parked draft', async ({ page, app, portal }) => {
  portal.control.patchSettings({ selectedConversation: DEMO_CHATS.draft });
  await app.openSignedIn('/chat');
  await expect(composer(page)).toHaveValue(/\S/);
  await screenshot(page, 'chat-draft');
});

test('a stored question whose answer never came', async ({ page, app, portal, t }) => {
  const id = portal.control.addConversation({ title: 'Unanswered', messages: ['Hello', 'Hi there', 'Are you there?'] });
  portal.control.patchSettings({ selectedConversation: id });
  await app.openSignedIn('/chat');
  await expect(page.getByRole('alert')).toHaveText(t('common.chat.turn.noAnswer'), { timeout: 20_000 });
  await screenshot(page, 'chat-no-answer');
});

test('a send that takes its time', async ({ page, app, portal, t }) => {
  await app.openSignedIn('/chat');
  portal.control.addFault({ method: 'POST', path: '/api/storage?type=dialog', delayMs: 20_000 });
  await composer(page).fill('Hello');
  await button(page, t('common.chat.composer.send')).click();
  await screenshot(page, 'chat-sending');
});

test('a conversation and a chat list that could not be read', async ({ page, app, portal, t }) => {
  portal.control.patchSettings({ selectedConversation: DEMO_CHATS.branched });
  portal.control.addFault({ method: 'GET', path: '/api/storage?type=dialog', status: 503 });
  await app.openSignedIn('/chat');
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'chat-failed');

  portal.control.addFault({ path: '/api/storage?type=index', status: 503 });
  await page.reload();
  await openSidebar(page, t('common.frame.openNavigation'));
  await page.getByTestId('sidebar').getByRole('alert').scrollIntoViewIfNeeded();
  await screenshot(page, 'sidebar-failed');
});
