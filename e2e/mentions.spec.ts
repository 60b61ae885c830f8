import type { Locator, Page } from '@playwright/test';
import { DEMO_CHATS } from '../portal/seed/ids.ts';
import { expectAccessible } from './support/accessibility.ts';
import {
  button,
  chatRequests,
  closeSheet,
  composer,
  expectMessages,
  openChat,
  send,
  sheetsGone,
  startNewChat,
} from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { chip, mention, row, sheet, typeAt, walk } from './support/mentions.ts';
import { messageRow } from './support/messageList.ts';

const LISBON = ['Chats', 'Travel', 'Trip to Lisbon'];
const search = (page: Page) => sheet(page).getByRole('textbox', { name: 'Search…' });

async function pressByKeyboard(page: Page, target: Locator): Promise<void> {
  await expect(target).toBeVisible();
  await expect(async () => {
    await page.keyboard.press('Tab');
    await expect(target).toBeFocused({ timeout: 50 });
  }).toPass({ intervals: [0] });
  await page.keyboard.press('Enter');
}

test.beforeEach(async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await expect(composer(page)).toBeVisible();
});

test('a picked chat goes along with the message and stays under its bubble @tablet', async ({ page, portal }) => {
  portal.control.scriptAnswer({ text: 'Four days' });
  await composer(page).pressSequentially('a@b sum up ');
  await sheetsGone(page);
  await typeAt(page);
  await walk(page, 'Chats');
  await expect(row(page, 'Travel')).toBeVisible();
  await expectAccessible(page);
  await walk(page, 'Travel', 'Trip to Lisbon');
  await expect(chip(page, 'Trip to Lisbon')).toBeVisible();
  await expect(composer(page)).toHaveValue('a@b sum up ');

  await button(page, 'Send message').click();
  await expectMessages(page, ['a@b sum up', 'Four days']);
  await expect(chip(page, 'Trip to Lisbon')).toBeHidden();
  expect(JSON.stringify(chatRequests(portal))).toContain(`"conversationId":"${DEMO_CHATS.tools}"`);
  const sentChip = messageRow(page, 'a@b sum up').getByText('Trip to Lisbon', { exact: true });
  await expect(sentChip).toBeVisible();
  await page.reload();
  await expect(sentChip).toBeVisible();
});

test('the keyboard alone picks a mention, and typing goes on after Escape', async ({ page }) => {
  await composer(page).pressSequentially('meet ');
  await typeAt(page);
  await closeSheet(page);
  await page.keyboard.type(' 5 with @');
  for (const title of ['Team', 'Mara']) await pressByKeyboard(page, row(page, title));
  await sheetsGone(page);
  await page.keyboard.type('today');
  await expect(composer(page)).toHaveValue('meet @ 5 with today');
  await expect(chip(page, 'Mara')).toBeVisible();
});

test('typing and pasting on behind "@" loses no letter, and Enter sends no half message', async ({ page }) => {
  await composer(page).click();
  await page.keyboard.type('Tim');
  for (const key of ['a', 'x']) await page.keyboard.press(`ControlOrMeta+${key}`);
  await page.keyboard.type('ask @Tom about it');
  await sheetsGone(page);
  await page.keyboard.type(', or @');
  await expect(row(page, 'Team')).toBeVisible();
  await page.keyboard.press('ControlOrMeta+v');
  await page.keyboard.press('Shift+Enter');
  await sheetsGone(page);
  await page.keyboard.type('or @');
  await expect(row(page, 'Team')).toBeVisible();
  await page.keyboard.type('Mara');
  await page.keyboard.press('Enter');
  await closeSheet(page);
  await expect(composer(page)).toHaveValue('ask @Tom about it, or @Tim\nor @Mara');
});

test('an "@" in the full-screen editor closes the editor, and the caret comes back', async ({ page }) => {
  const text = '1\n2\n3\n4\n5\n6\n';
  await composer(page).fill(text);
  await button(page, 'Expand composer to fullscreen').click();
  const editor = page.getByRole('dialog', { name: 'Fullscreen composer' });
  await expect(editor.getByRole('textbox')).toBeFocused();
  await page.keyboard.type('@');
  await expect(editor).toBeHidden();
  await walk(page, ...LISBON);
  await sheetsGone(page);
  await expect(composer(page)).toBeFocused();
  await page.keyboard.type('7');
  await expect(composer(page)).toHaveValue(`${text}7`);
  await expect(chip(page, 'Trip to Lisbon')).toBeVisible();
});

test('during an edit "@" is plain text', async ({ page, portal }) => {
  portal.control.patchSettings({ simplifiedChatView: false });
  await page.reload();
  portal.control.scriptAnswer({ text: 'When?' });
  await send(page, 'Meet');
  await expectMessages(page, ['Meet', 'When?']);
  await messageRow(page, 'Meet').getByText('Meet', { exact: true }).click();
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  await expect(composer(page)).toBeFocused();
  await page.keyboard.type(' @ five', { delay: 50 });
  await expect(composer(page)).toHaveValue('Meet @ five');
  await sheetsGone(page);
});

test('every namespace yields a chip @tablet', async ({ page }) => {
  const picks: [title: string, rows: string[]][] = [
    ['Trip to Lisbon', LISBON],
    ['Proofreader', ['Agents', 'Proofreader', 'Reference Agent: Proofreader']],
    ['Tone of voice', ['Knowledgebase', 'My Notes', 'Tone of voice']],
    ['Tom', ['Team', 'Tom']],
    ['Calculator', ['Plugins', 'Tools', 'Calculator']],
    ['Tuscan hills', ['Media', 'Images', 'Tuscan hills']],
    ['Partial refunds', ['External sources', 'Support wiki', 'Billing', 'Refunds', 'Partial refunds']],
    ['Hosting.pdf', ['My Data', 'Office server', 'Contracts', 'Hosting.pdf']],
  ];
  for (const [, rows] of picks) await mention(page, ...rows);
  for (const [title] of picks) await expect(chip(page, title)).toBeVisible();
  await expect(composer(page)).toHaveValue('');
});

test('two folders of one name both become chips, and the note on more files is no button', async ({ page }) => {
  for (const position of [0, 1, 0]) {
    await typeAt(page);
    await walk(page, 'My Data');
    await expect(row(page, 'Team cloud')).toBeVisible();
    await search(page).fill('re');
    await row(page, 'Reports').nth(position).click();
    await sheetsGone(page);
  }
  await expect(chip(page, 'Reports')).toHaveCount(2);

  await typeAt(page);
  await walk(page, 'My Data', 'Team cloud', 'Scans');
  await expect(row(page, 'Select “Scans”')).toBeVisible();
  await search(page).fill('…');
  await expect(sheet(page).getByText('… more files (narrow with search)')).toBeVisible();
  await expect(row(page, '… more files (narrow with search)')).toHaveCount(0);
});

test('a failed search hides nothing of the next one, and a load that was left never shows', async ({
  page,
  portal,
}) => {
  await typeAt(page);
  await walk(page, 'External sources');
  await expect(row(page, 'Support wiki')).toBeVisible();
  portal.control.switchOn('search-429');
  await search(page).fill('ov');
  await expect(sheet(page).getByRole('alert')).toContainText('Too many requests');
  await search(page).fill('over');
  await expect(row(page, 'Overview')).toHaveCount(2);

  await search(page).fill('');
  portal.control.switchOn('source-trees-slow');
  const lateAnswer = page.waitForResponse(/\/tree$/);
  await walk(page, 'Support wiki', 'Back', 'Team');
  await lateAnswer;
  await walk(page, 'Members');
  await expect(sheet(page).getByText('Nothing here yet.')).toBeVisible();
  await walk(page, 'Back');
  await expect(sheet(page).getByRole('heading')).toHaveText('Team');
});

test('a new chat keeps its chip and its text while another chat is open', async ({ page }) => {
  await mention(page, ...LISBON);
  await composer(page).fill('What did it cost?');
  await openChat(page, 'Boiling an egg');
  await expect(chip(page, 'Trip to Lisbon')).toBeHidden();
  await startNewChat(page);
  await expect(chip(page, 'Trip to Lisbon')).toHaveCount(1);
  await expect(composer(page)).toHaveValue('What did it cost?');
});

test('a refused message comes back to the composer with its chip', async ({ page, portal }) => {
  await openChat(page, 'Boiling an egg');
  await mention(page, ...LISBON);
  portal.control.switchOn('chat-400');
  await send(page, 'What did it cost?');
  await expect(page.getByText('The message is too long')).toBeVisible();
  await send(page, 'Something else');
  await expect(composer(page)).toHaveValue('What did it cost?');
  await expect(chip(page, 'Trip to Lisbon')).toBeVisible();
});
