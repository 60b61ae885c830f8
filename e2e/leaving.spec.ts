// What a user does on leaving or when in trouble: the data export, the account deletion and a ticket; and what fails
// after its screen was left.
import { readFileSync } from 'node:fs';
import type { Page, Route } from '@playwright/test';
import { DEMO } from '../portal/seed/accounts.ts';
import { expectAccessible } from './support/accessibility.ts';
import { button, composer } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';
import { chooseChatAction, openSidebar } from './support/sidebar.ts';
import { openSettings, signIn, signOut } from './support/signIn.ts';

async function exportData(page: Page) {
  const downloading = page.waitForEvent('download');
  await button(page, 'Export my data').click();
  const download = await downloading;
  await expect(page.getByText(`Export ready: ${download.suggestedFilename()}`)).toBeVisible();
  return JSON.parse(readFileSync(await download.path(), 'utf8'));
}

test('the export holds every document, and says how many could not be read', async ({ page, app, portal }) => {
  const { control } = portal;
  control.patchSettings({ timezone: 'Asia/Tokyo', authTokens: { access: 'secret' } });
  await app.openSignedIn('/settings/data-export');

  const file = await exportData(page);
  expect(file.dialogs).toHaveLength(control.listConversations().length);
  expect(file.multiDialogs).toEqual(control.readRecords('multi-dialogs'));
  expect(file.agents).toEqual(control.readRecords('agents'));
  expect(file.settings.timezone).toBe('Asia/Tokyo');
  expect(JSON.stringify(file)).not.toMatch(/authTokens|completion_tokens/);
  await expect(page.getByRole('alert')).toHaveCount(0);

  control.switchOn('export-one-500');
  expect((await exportData(page)).dialogs).toHaveLength(file.dialogs.length - 1);
  await expect(page.getByRole('alert')).toContainText('1 item could not be read');
  await expectAccessible(page);
});

test('a deleted account leaves no screen and no unsent text behind @tablet', async ({ page, app, portal }) => {
  const { control } = portal;
  const deviceStore = () => page.evaluate(() => JSON.stringify(localStorage));
  await app.open();
  await signIn(page);
  await composer(page).fill('A private thought');
  await openSettings(page);
  await expect.poll(deviceStore).toContain('A private thought');
  await button(page, 'Delete Account').click();

  await page.getByLabel('Confirm your account email').fill(DEMO.email);
  await page.getByLabel(/^Type I WANT/).fill('i want to delete my account');
  await expect(button(page, 'Continue')).toBeDisabled();
  await page.getByLabel(/^Type I WANT/).fill('I WANT TO DELETE MY ACCOUNT');
  control.switchOn('deletion-rate-limit', 1);
  await button(page, 'Continue').click();
  await expect(page.getByRole('alert')).toContainText('Too many deletion attempts');

  control.addFault({ path: '/api/mobile/delete-account/initiate', delayMs: 500 });
  await button(page, 'Continue').dblclick();
  await page.getByLabel(/^Type PERMANENTLY/).fill('PERMANENTLY DELETE MY ACCOUNT');
  expect(control.requests({ path: '/api/mobile/delete-account/initiate' })).toHaveLength(2);
  await expectAccessible(page);
  // On the tablet, the answer gets lost.
  const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());
  if (test.info().project.name === 'tablet') await page.route('**/delete-account/execute', loseAnswer);
  await button(page, 'Permanently delete my account').click();

  await expect(page).toHaveURL(/\/login$/);
  await expect(button(page, 'Log in')).toBeVisible();
  await expect(page.getByText(/expired/i)).toHaveCount(0);
  await expect(page.getByText('Account deleted')).toHaveCount(0);
  expect(await deviceStore()).not.toContain('A private thought');
  expect(() => control.readSettings()).toThrow('no account');
});

test('a portal that offers no deletion points to the web portal', async ({ page, app, portal }) => {
  portal.control.switchOn('deletion-not-offered');
  await app.openSignedIn('/settings/delete-account');
  await page.getByLabel('Confirm your account email').fill(DEMO.email);
  await page.getByLabel(/^Type I WANT/).fill('I WANT TO DELETE MY ACCOUNT');
  await button(page, 'Continue').click();
  await expect(page.getByText(/^Account deletion is not enabled/)).toBeVisible();
  await expect(button(page, 'Continue')).toHaveCount(0);
});

test('what fails after its screen was left is told of until it is closed, and not after a sign-out', async ({
  page,
  app,
  portal,
}) => {
  const revocation = {
    method: 'DELETE',
    path: '/api/share/*',
    times: 1,
    status: 500,
    body: { error: 'Links are busy' },
  };
  const notice = page.getByRole('region', { name: 'Could not revoke the link' });
  async function revokeAndLeave(delayMs: number): Promise<void> {
    portal.control.addFault({ ...revocation, delayMs });
    await button(page, 'Shared Content').click();
    await button(page, 'Revoke').first().click();
    await button(page, 'Revoke').first().click();
    await button(page, 'Go back').click();
  }
  await app.openSignedIn('/settings');
  await revokeAndLeave(500);
  await expect(notice.getByRole('alert')).toContainText('Links are busy');
  await expectAccessible(page);
  await notice.getByRole('button', { name: 'Close' }).click();
  await expect(notice).toHaveCount(0);

  // The settings tab and the sidebar stay open out of sight.
  const release = await holdRequests(page, 'POST', /type=settings/);
  portal.control.switchOn('settings-save-500', 2);
  await button(page, 'Dark').click();
  await openSidebar(page);
  await button(page, 'Chat').click();
  await expect(page.getByTestId('sidebar')).not.toBeInViewport();
  await openSidebar(page);
  await chooseChatAction(page, 'Trip to Lisbon', 'Unpin');
  await button(page, 'Chat').click();
  await expect(page.getByTestId('sidebar')).not.toBeInViewport();
  release();
  await expect(page.getByRole('region', { name: 'Could not change the chat' })).toContainText('1 more failure');
  await openSettings(page);

  await revokeAndLeave(2000);
  const refusal = page.waitForResponse((answer) => answer.status() === 500);
  await signOut(page);
  await refusal;
  await expect(page.getByRole('alert')).toHaveCount(0);
});

test('a bug report keeps its texts until it is sent, also when that fails after its form was left', async ({
  page,
  app,
  portal,
}) => {
  await app.openSignedIn('/settings');
  await button(page, 'Report a Bug').click();
  await page.getByLabel('Short summary').fill('  Pins vanish ');
  await expect(button(page, 'Send')).toBeDisabled();
  await page.getByLabel(/^What happened/).fill('After a reload.');
  await page.getByRole('radio', { name: 'Interface' }).click();
  portal.control.switchOn('ticket-400', 1);
  await button(page, 'Send').click();
  await expect(page.getByRole('alert')).toContainText('could not be accepted');

  portal.control.addFault({
    path: '/api/support/tickets',
    times: 1,
    delayMs: 700,
    status: 500,
    body: { error: 'Busy' },
  });
  await button(page, 'Send').click();
  await button(page, 'Go back').click();
  await expect(page.getByRole('region', { name: 'Could not send the ticket' })).toContainText('Busy');
  await app.openSignedIn('/settings/support');
  await expect(page.getByLabel('Short summary')).toHaveValue('  Pins vanish ');

  await button(page, 'Send').click();
  await expect(page.getByText('Sent: “Pins vanish”. Thank you!')).toBeVisible();
  await expect(page.getByLabel('Short summary')).toHaveValue('');
  expect(portal.control.readRecords('tickets')).toMatchObject([
    { type: 'bug', title: 'Pins vanish', description: 'After a reload.', category: 'ui' },
  ]);
  await expectAccessible(page);
});
