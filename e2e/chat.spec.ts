import { DEMO_FOLDERS } from '../portal/seed/ids.ts';
import { expectAccessible } from './support/accessibility.ts';
import {
  button,
  chatRequests,
  closeSheet,
  composer,
  edit,
  expectMessages,
  openChat,
  regenerate,
  send,
  sheetRow,
  sheetsGone,
  storedTexts,
} from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { messageRow, messageRows } from './support/messageList.ts';
import { chatRow, openSidebar } from './support/sidebar.ts';
import { signIn, signOut } from './support/signIn.ts';

test.use({ portalOptions: { seed: 'empty' } });

test('a new chat: the answer grows, the chat gets a title, a double tap sends once @tablet', async ({
  page,
  app,
  portal,
}) => {
  portal.control.scriptAnswer({ text: 'First half, second half', holdAfter: 11 });
  await app.openSignedIn('/chat');
  await composer(page).fill('Why is the sky blue?');
  await button(page, 'Send message').evaluate((element: HTMLElement) => [element.click(), element.click()]);

  await expect(messageRow(page, 'Why is the sky blue?')).toBeInViewport();
  await expect(messageRow(page, 'First half')).toHaveText('First half,');
  await expect(composer(page)).toHaveValue('');
  await expectAccessible(page);

  portal.control.releaseAnswers();
  await expectMessages(page, ['Why is the sky blue?', 'First half, second half']);
  await openSidebar(page);
  await expect(chatRow(page, 'Why is the sky blue?')).toBeVisible();
  expect(chatRequests(portal)).toHaveLength(1);
  expect(portal.control.listConversations()).toHaveLength(1);
});

test('stop keeps the partial answer, and the chat goes on', async ({ page, app, portal }) => {
  portal.control.scriptAnswer({ text: 'Once upon a time', holdAfter: 9 });
  portal.control.scriptAnswer({ text: 'The end' });
  await app.openSignedIn('/chat');
  await send(page, 'A story');
  await expect(messageRow(page, 'Once upon')).toBeVisible();
  await button(page, 'Stop generation').click();
  await expectMessages(page, ['A story', 'Once uponGeneration stopped']);

  await openChat(page, 'A story');
  await send(page, 'Shorter');
  await expectMessages(page, ['A story', 'Once uponGeneration stopped', 'Shorter', 'The end']);
});

test('edits and regenerations make versions, and the chosen one stays @tablet', async ({ page, app, portal }) => {
  const { control } = portal;
  const id = control.addConversation({ title: 'Fruit', messages: ['Name one', 'Apple', 'Another', 'Pear'] });
  control.patchSettings({ simplifiedChatView: false, selectedConversation: id });
  for (const text of ['Lemon', 'Lime', 'Carrot']) control.scriptAnswer({ text });
  await app.openSignedIn('/chat');

  await expectMessages(page, ['Name one', 'Apple', 'Another', 'Pear']);
  await composer(page).fill('A half-written thought');
  await edit(page, 'Another', 'A sour one');
  await expectMessages(page, ['Name one', 'Apple', 'A sour one2 / 2', 'Lemon']);
  await expect(composer(page)).toHaveValue('A half-written thought');

  await regenerate(page, 'Lemon', 'Grok 4.5');
  await expectMessages(page, ['Name one', 'Apple', 'A sour one2 / 2', 'LimeGrok 4.52 / 2']);
  await sheetsGone(page);
  await expectAccessible(page);
  await messageRow(page, 'Lime').getByRole('button', { name: 'Previous branch' }).click();
  await expect(messageRow(page, 'Lemon')).toContainText('1 / 2');

  await edit(page, 'Name one', 'Name a vegetable');
  await expectMessages(page, ['Name a vegetable2 / 2', 'Carrot']);
  await button(page, 'Previous branch').click();
  await expectMessages(page, ['Name one1 / 2', 'Apple', 'A sour one2 / 2', 'Lemon']);
  await page.reload();
  await expectMessages(page, ['Name one1 / 2', 'Apple', 'A sour one2 / 2', 'Lemon']);
});

test('the eleventh version is refused with a text', async ({ page, app, portal }) => {
  const nine = (...branch: string[]) => Array.from({ length: 9 }, () => branch);
  const messages = [
    { text: 'Question', earlier: nine('Older question', 'Its answer') },
    { text: 'Tenth answer', earlier: nine('Older answer') },
  ];
  const id = portal.control.addConversation({ title: 'Full', messages });
  portal.control.patchSettings({ simplifiedChatView: false, selectedConversation: id });
  await app.openSignedIn('/chat');

  await regenerate(page, 'Tenth answer', 'Grok 4.5');
  await expect(page.getByRole('alert')).toHaveText('Maximum 10 regenerated responses reached for this message.');
  await sheetsGone(page);
  await edit(page, 'Question', 'One too many');
  await expect(page.getByRole('alert')).toHaveText('Maximum 10 message edits reached.');
  await expect(composer(page)).toHaveValue('One too many');
  await expect(button(page, 'Retry send')).toBeHidden();
  expect(chatRequests(portal)).toEqual([]);
});

test('an answer goes on through another chat, another app and a reload @tablet', async ({ page, app, portal }) => {
  const { control } = portal;
  const id = control.addConversation({ title: 'Chat A', messages: ['First in A', 'Reply in A'] });
  control.addConversation({ title: 'Chat B', messages: ['First in B', 'Reply in B'] });
  control.scriptAnswer({ text: 'It begins, and it ends', holdAfter: 10 });
  await app.openSignedIn('/chat');
  await openChat(page, 'Chat A');
  await send(page, 'Go on');

  async function expectGrowing() {
    await expectMessages(page, ['First in A', 'Reply in A', 'Go on', '…']);
    await expect(messageRow(page, 'It begins,')).toBeVisible();
  }
  await expectGrowing();
  await openChat(page, 'Chat B');
  await expectMessages(page, ['First in B', 'Reply in B']);
  await expect(button(page, 'Stop generation')).toBeHidden();
  await openChat(page, 'Chat A');
  await expectGrowing();

  await app.leave();
  await expect.poll(() => control.openStreams()).toBe(0);
  await app.comeBack();
  await expectGrowing();
  await page.reload();
  await expectGrowing();

  control.releaseAnswers();
  const whole = ['First in A', 'Reply in A', 'Go on', 'It begins, and it ends'];
  await expectMessages(page, whole);
  expect(storedTexts(portal, id)).toEqual(whole);
});

test('a running privacy check shows where the answer will stand, in view @tablet', async ({ page, app, portal }) => {
  const messages = Array.from({ length: 12 }, (_, index) => `Message ${index}. `.repeat(30));
  portal.control.addConversation({ title: 'Long', messages });
  portal.control.addFault({ path: '/api/orvane/encrypt', delayMs: 3000 });
  await app.openSignedIn('/chat');
  await openChat(page, 'Long');
  await expect(messageRow(page, 'Message 11.')).toBeInViewport();

  await send(page, 'Thanks');
  const status = page.getByText('Detecting sensitive content…').locator('..');
  await expect(status).toBeInViewport({ ratio: 1 });
  const answer = await messageRow(page, 'Message 11.').getByText('Message 11.').first().boundingBox();
  expect((await status.boundingBox())?.x).toBe(answer?.x);
});

test('the privacy preview lists what it found, and only "Send" sends', async ({ page, app, portal }) => {
  const text = 'Write to kim@example.com';
  const preview = page.getByRole('dialog', { name: 'Privacy preview' });
  portal.control.patchSettings({ orvaneMode: 'preview' });
  portal.control.scriptAnswer({ text: 'Dear Kim' });
  await app.openSignedIn('/chat');

  await send(page, text);
  await expect(preview.getByRole('listitem')).toContainText(['kim@example.com']);
  await expectAccessible(page);
  await button(page, 'Back').click();
  await sheetsGone(page);
  await expect(composer(page)).toHaveValue(text);

  portal.control.switchOn('privacy-check-500', 1);
  await button(page, 'Send message').click();
  await expect(preview).toContainText('The privacy check could not be completed.');
  await closeSheet(page);
  await expect(messageRows(page)).toHaveCount(0);
  expect([chatRequests(portal), portal.control.listConversations()]).toEqual([[], []]);

  await button(page, 'Send message').click();
  await button(page, 'Send').click();
  await expectMessages(page, [text, 'Dear Kim']);
  expect(chatRequests(portal)).toMatchObject([
    { messages: [{ orvaneMetadata: { entities: [{ text: 'kim@example.com' }] } }] },
  ]);
});

test('a new chat still has the privacy preview after a sign-out, and after its session has expired', async ({
  page,
  app,
  portal,
}) => {
  const { control } = portal;
  const preview = page.getByRole('dialog', { name: 'Privacy preview' });
  control.patchSettings({ orvaneMode: 'preview' });
  await app.open('/login');
  await signIn(page);
  await composer(page).fill('Write to kim@example.com');
  await signOut(page);
  await signIn(page);
  await button(page, 'Send message').click();
  await expect(preview).toBeVisible();
  await closeSheet(page);

  control.endSession();
  await button(page, 'Send message').click();
  await expect(page).toHaveURL(/\/login$/);
  await signIn(page);
  await button(page, 'Send message').click();
  await expect(preview).toBeVisible();
  expect(chatRequests(portal)).toEqual([]);
});

test("a new chat's folder and effort outlast a change of encryption and a reload", async ({ page, app, portal }) => {
  const { control } = portal;
  control.patchSettings({ simplifiedChatView: false, defaultModel: 'grok-4.5' });
  for (const text of ['First answer', 'Second answer']) control.scriptAnswer({ text });
  await app.openSignedIn('/chat');

  await button(page, 'Open conversation settings').click();
  await sheetRow(page, 'Reasoning Effort').click();
  await page.getByRole('radio', { name: /^High/ }).click();
  await button(page, 'Apply').click();
  await closeSheet(page);
  await button(page, 'Open chat settings').click();
  for (const row of ['Add to folder', 'Work', 'Chat Settings', 'Encryption']) await sheetRow(page, row).click();
  await page.getByRole('radio', { name: /^Disabled/ }).click();
  await expect.poll(() => control.readSettings().orvaneMode).toBe('disabled');
  await closeSheet(page);

  await send(page, 'One');
  await expectMessages(page, ['One', 'First answer']);
  await expect.poll(() => control.readSettings().selectedConversation).toBeTruthy();
  await page.reload();
  await expectMessages(page, ['One', 'First answer']);
  await send(page, 'Two');
  await expectMessages(page, ['One', 'First answer', 'Two', 'Second answer']);

  const chosen = { folderId: DEMO_FOLDERS.work, reasoningEffort: 'high', model: { id: 'grok-4.5' } };
  expect(chatRequests(portal)).toMatchObject([chosen, chosen]);
  expect(control.requests({ path: '/api/orvane/encrypt' })).toEqual([]);
});
