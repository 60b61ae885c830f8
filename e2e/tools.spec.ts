import type { Page } from '@playwright/test';
import { DEMO_CHATS } from '../portal/seed/ids.ts';
import { expectAccessible } from './support/accessibility.ts';
import { button, chatRequests, closeSheet, expectMessages, openChat, send, storedTexts } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { row, sheet } from './support/mentions.ts';
import { messageRow } from './support/messageList.ts';

const openTools = (page: Page) => page.getByRole('button', { name: /^Tools: / }).click();
const toggle = (page: Page, name: string) => sheet(page).getByRole('switch', { name });
const autoChip = (page: Page) => page.getByText(/^Auto: /);

test.beforeEach(({ app }) => app.openSignedIn('/chat'));

for (const detection of ['the portal', 'the local rules']) {
  test(`the chip names what ${detection} detected, in that chat only`, async ({ page, portal }) => {
    if (detection === 'the local rules') portal.control.switchOn('detection-dropped');
    await send(page, 'draft an email to Ann');
    await expect(autoChip(page)).toHaveText('Auto: email');
    await openChat(page, 'Boiling an egg');
    await expect(autoChip(page)).toBeHidden();
  });
}

test('the calculator is proposed only once it is pinned on @tablet', async ({ page, portal }) => {
  portal.control.scriptAnswer({ text: 'About 80' });
  await send(page, 'please calculate 12*7');
  await expectMessages(page, ['12*7', 'About 80']);
  await expect(autoChip(page)).toBeHidden();

  await openTools(page);
  await expect(sheet(page).getByText('1 modules · 12 tools')).toBeAttached();
  await row(page, 'Calculator: Auto').click();
  await expect(row(page, 'Calculator: On')).toBeVisible();
  await expectAccessible(page);
  await closeSheet(page);
  await send(page, 'please calculate 12*7');
  await expect(autoChip(page)).toHaveText('Auto: calculator');
  await button(page, 'Dismiss').click();
  await expect(autoChip(page)).toBeHidden();
});

test('the next message obeys "Off" while its save is still under way', async ({ page, portal }) => {
  await openChat(page, 'Boiling an egg');
  portal.control.addFault({ method: 'POST', path: '/api/storage?type=settings', delayMs: 20_000 });
  await openTools(page);
  await row(page, 'Off').click();
  await expect(toggle(page, 'Web Search')).toBeHidden();
  await closeSheet(page);
  await expect(button(page, 'Tools: Off')).toBeVisible();
  await send(page, 'search my email');
  await expect.poll(() => chatRequests(portal)).toMatchObject([{ plugins: [], toolsPolicy: 'none' }]);
  expect(portal.control.readSettings().toolAccess).toBeUndefined();
});

test('Web Search stays off after a reload', async ({ page, portal }) => {
  await openTools(page);
  await toggle(page, 'Web Search').click();
  await expect(toggle(page, 'Web Search')).not.toBeChecked();
  await page.reload();
  await send(page, 'Hello');
  await expect.poll(() => chatRequests(portal)).toMatchObject([{ plugins: ['webget', 'office'] }]);
});

test('a refused pin goes back and says why; so do connectors that fail to load', async ({ page, portal }) => {
  portal.control.switchOn('settings-save-500');
  portal.control.addFault({
    path: '/api/storage?type=mcp-servers',
    status: 403,
    body: { error: 'No connectors for you' },
  });
  await openTools(page);
  await row(page, 'Email: Auto').click();
  await expect(sheet(page).getByText('Storage is busy')).toBeInViewport();
  await expect(row(page, 'Email: Auto')).toBeVisible();
  await expect(sheet(page).getByText('No connectors for you')).toBeVisible();
});

test('a media switch flipped during an answer is stored, and so is the answer', async ({ page, portal }) => {
  await openChat(page, 'Boiling an egg');
  portal.control.scriptAnswer({ text: 'Half now, half later', holdAfter: 9 });
  await send(page, 'And a duck egg?');
  await expect(messageRow(page, 'Half now')).toBeVisible();
  await openTools(page);
  await toggle(page, 'Music generation').click();
  await expect(toggle(page, 'Music generation')).toBeChecked();
  portal.control.releaseAnswers();

  const storedTools = () => portal.control.readConversation(DEMO_CHATS.short)?.media_generation_tools;
  await expect.poll(storedTools).toContain('generate_music');
  expect(storedTexts(portal, DEMO_CHATS.short).at(-1)).toBe('Half now, half later');
  await expect(toggle(page, 'Music generation')).toBeChecked();
});
