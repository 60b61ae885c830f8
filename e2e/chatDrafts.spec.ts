import { truncateSync, writeFileSync } from 'node:fs';
import { SECOND_USER } from '../portal/seed/accounts.ts';
import {
  attach,
  attachment,
  button,
  chatRequests,
  composer,
  expectMessages,
  openChat,
  send,
  startNewChat,
  textFile,
} from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { chatRow, chatRows, openSidebar } from './support/sidebar.ts';
import { openSettings, signIn, signOut } from './support/signIn.ts';

test.use({ portalOptions: { seed: 'empty' } });
test.beforeEach(({ portal }) => void portal.control.addConversations([{ title: 'Chat A' }, { title: 'Chat B' }]));

function fileOfSize(name: string, bytes: number): string {
  const path = test.info().outputPath(name);
  writeFileSync(path, '');
  truncateSync(path, bytes);
  return path;
}

test('files upload, one over 50 MB is refused, a cut upload is retried @tablet', async ({ page, app, portal }) => {
  portal.control.scriptAnswer({ text: 'Three files' });
  await app.openSignedIn('/chat');
  await attach(page, [fileOfSize('photo.jpg', 9000), fileOfSize('report.pdf', 9000), fileOfSize('film.mov', 51 << 20)]);
  await expect(attachment(page, 'film.mov')).toContainText('File is too large');
  for (const name of ['photo.jpg', 'report.pdf']) await expect(attachment(page, name)).toContainText('Ready');

  await send(page, 'Look at these');
  await expect(page.getByText('Waiting for attachments to finish uploading…')).toBeVisible();
  await attachment(page, 'film.mov').getByRole('button', { name: 'Remove attachment' }).click();

  portal.control.switchOn('upload-cut');
  await attach(page, [textFile('notes.txt')]);
  await expect(attachment(page, 'notes.txt')).toContainText('Upload did not complete');
  await button(page, 'Retry upload').click();
  await expect(attachment(page, 'notes.txt')).toContainText('Ready');

  await button(page, 'Send message').click();
  await expectMessages(page, ['Look at these', 'Three files']);
  await expect(attachment(page, 'notes.txt')).toBeHidden();
  const files = ['photo.jpg', 'report.pdf', 'notes.txt'].map((filename) => ({ filename }));
  expect(chatRequests(portal)).toMatchObject([{ messages: [{ files }] }]);
});

test('the last of twelve photos comes into view, and again when its failed upload holds up the message', async ({
  page,
  app,
  portal,
}) => {
  await app.openSignedIn('/chat');
  const photos = Array.from({ length: 12 }, (_, index) => fileOfSize(`${index + 1}.png`, 9000));
  await attach(page, photos.slice(0, 11), 'Photos');
  await expect(attachment(page, '11.png')).toBeInViewport({ ratio: 1 });
  await expect(attachment(page, '11.png')).toContainText('Ready');

  portal.control.switchOn('upload-413');
  await attach(page, photos.slice(11), 'Photos');
  const last = attachment(page, '12.png');
  await expect(last).toContainText('Too large for the server');
  await expect(last).toBeInViewport({ ratio: 1 });
  await attachment(page, '1.png').scrollIntoViewIfNeeded();
  await expect(last).not.toBeInViewport();
  await send(page, 'Look at these');
  await expect(last).toBeInViewport({ ratio: 1 });
});

test('each chat keeps its text, also through a reload', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openChat(page, 'Chat A');
  await composer(page).fill('Meant for A');
  await openChat(page, 'Chat B');
  await expect(composer(page)).toHaveValue('');
  await composer(page).fill('Meant for B');

  await page.reload();
  await expect(composer(page)).toHaveValue('Meant for B');
  await openChat(page, 'Chat A');
  await expect(composer(page)).toHaveValue('Meant for A');
});

test('a text that Firefox writes back into a restored tab opens no new chat', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openChat(page, 'Chat A');
  await composer(page).fill('For A');
  const id = await composer(page).getAttribute('id');
  // Firefox finds the field by its former id, before the last chat has opened.
  await page.addInitScript((formerId) => {
    const search = setInterval(() => {
      const field = document.getElementById(formerId!);
      if (!field) return;
      clearInterval(search);
      field.focus();
      document.execCommand('insertText', false, 'For A');
    });
  }, id);
  await page.reload();
  await expect(composer(page)).toHaveValue('For A');
  await openSidebar(page);
  await expect(chatRow(page, 'Chat A')).toHaveAttribute('aria-current', 'true');
});

test('a new chat that is left becomes a draft, which keeps its newest content @tablet', async ({
  page,
  app,
  portal,
}) => {
  await app.openSignedIn('/chat');
  await composer(page).fill('Packing list');
  await attach(page, [textFile('old.txt')]);
  await expect(attachment(page, 'old.txt')).toContainText('Ready');
  await openChat(page, 'Chat A');
  await expect(attachment(page, 'old.txt')).toBeHidden();

  await startNewChat(page);
  await expect(composer(page)).toHaveValue('Packing list');
  await expect(attachment(page, 'old.txt')).toBeVisible();

  await openChat(page, 'Packing list');
  await expect(composer(page)).toHaveValue('Packing list');
  await composer(page).fill('Packing list for Oslo');
  await attachment(page, 'old.txt').getByRole('button', { name: 'Remove attachment' }).click();
  await attach(page, [textFile('new.txt')]);
  await expect(attachment(page, 'new.txt')).toContainText('Ready');

  await startNewChat(page);
  await expect(composer(page)).toHaveValue('');
  await openChat(page, 'Packing list for Oslo');
  await expect(composer(page)).toHaveValue('Packing list for Oslo');
  await expect(attachment(page, 'new.txt')).toBeVisible();
  await expect(attachment(page, 'old.txt')).toBeHidden();
  expect(portal.control.listConversations()).toHaveLength(3);
  expect(portal.control.listConversations().filter(({ draft }) => draft)).toHaveLength(1);
});

test('each tab has a new chat of its own, and what a closed one has left is in the next', async ({
  page,
  app,
  context,
}) => {
  await app.openSignedIn('/chat');
  await composer(page).fill('A long prompt');
  // Like a duplicated tab, it begins with a copy of this one's session storage.
  const [second] = await Promise.all([context.waitForEvent('page'), page.evaluate(() => void open('/chat'))]);
  await composer(second).fill('A quick question');
  await second.reload();
  await expect(composer(second)).toHaveValue('A quick question');
  await page.reload();
  await expect(composer(page)).toHaveValue('A long prompt');

  await send(page, 'A long prompt');
  await startNewChat(page);
  await expect(composer(page)).toHaveValue('');
  await second.close();
  await startNewChat(page);
  await expect(composer(page)).toHaveValue('A quick question');
});

test('unsent text waits for the same user, and is gone for another', async ({ page, app }) => {
  const deviceContent = () => page.evaluate(() => JSON.stringify(localStorage));
  await app.open('/login');
  await signIn(page);
  await openChat(page, 'Chat A');
  await composer(page).fill('A private thought');
  await signOut(page);
  await signIn(page);
  await expect(composer(page)).toHaveValue('A private thought');

  await signOut(page);
  expect(await deviceContent()).toContain('A private thought');
  await signIn(page, SECOND_USER);
  await expect(composer(page)).toHaveValue('');
  await expectMessages(page, []);
  expect(await deviceContent()).not.toContain('A private thought');
  await openSettings(page);
  await expect(chatRows(page)).toHaveCount(0);
});

test('a message that meets an expired session waits for the next sign-in', async ({ page, app, portal }) => {
  await app.open('/login');
  await signIn(page);
  await openChat(page, 'Chat A');
  await page.route('**/api/chat', (route) => {
    portal.control.endSession();
    return route.continue();
  });
  await send(page, 'Still there?');
  await expect(page).toHaveURL(/\/login$/);
  await signIn(page);
  await expectMessages(page, ['Tell me about Chat A', 'Here is what I know', 'Still there?']);
  await expect(button(page, 'Retry send')).toBeVisible({ timeout: 20_000 });
  await expect(composer(page)).toHaveValue('');
});
