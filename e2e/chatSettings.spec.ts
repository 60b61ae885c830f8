import type { Page } from '@playwright/test';
import { DEMO_FOLDERS } from '../portal/seed/ids.ts';
import { expectAccessible } from './support/accessibility.ts';
import { button, chatRequests, closeSheet, openChat, send, sheetRow as row, sheetsGone } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';

async function pickModel(page: Page, name: string) {
  await row(page, 'Select model').click();
  await button(page, name).click();
  await expect(row(page, 'Select model')).toContainText(name);
}

test.beforeEach(({ portal }) =>
  portal.control.patchSettings({ simplifiedChatView: false, restoreLastConversationOnReload: false }),
);

test('the picker lists the models, and a locked one keeps its temperature @tablet', async ({ page, app, portal }) => {
  portal.control.patchSettings({ defaultModel: 'gemini-3.5-flash' });
  await app.openSignedIn('/chat');
  await button(page, 'Open conversation settings').click();
  await row(page, 'Select model').click();

  const picker = page.getByRole('dialog', { name: 'Select model' });
  await expect(picker.getByRole('heading', { level: 2 })).toHaveText([
    'Automatic Model Selection',
    'Standard Models',
    'Advanced Reasoning Models',
    'Coding Models',
    'Research Models',
    'PII Models',
    'Beta Models',
  ]);
  await expect(button(page, 'Gemini 3.5 Flash')).toContainText('Default');
  await expect(button(page, 'Gemini 3.5 Flash').locator('svg')).toBeVisible();
  await expect(button(page, 'GPT-4.1')).toHaveCount(0);
  await expectAccessible(page);

  await button(page, 'Claude Sonnet 5').click();
  await expect(row(page, 'Select model')).toContainText('Claude Sonnet 5');
  await expect(page.getByRole('dialog', { includeHidden: true })).toHaveCount(1);
  await row(page, 'Temperature').click();
  const slider = page.getByRole('slider');
  await expect(slider).toBeDisabled();
  await slider.click({ force: true });
  await slider.press('Home');
  await expect(slider).toHaveAttribute('aria-valuetext', '1.0');
});

test('settings that open early fill in, and a chat that fails to load has its model picked instead', async ({
  page,
  app,
  portal,
}) => {
  portal.control.patchSettings({ defaultModel: 'gemini-3.5-flash' });
  const release = await holdRequests(page, 'GET', '**/api/models');
  await app.openSignedIn('/chat');
  await button(page, 'Open conversation settings').click();
  await expect(row(page, 'Select model')).toBeVisible();
  release();
  await expect(row(page, 'Temperature')).toBeVisible();
  await closeSheet(page);

  portal.control.addFault({ method: 'GET', path: '/api/storage?type=dialog', status: 500 });
  await openChat(page, 'Boiling an egg');
  await expect(page.getByRole('alert')).toBeVisible();
  await button(page, 'Open conversation settings').click();
  await button(page, 'Claude Sonnet 5').click();
  await sheetsGone(page);
  await expect(button(page, 'Open conversation settings')).toHaveText('Claude Sonnet 5');
});

test('the temperature is set by a drag, the keyboard and a tap @tablet', async ({ page, app, hasTouch }) => {
  await app.openSignedIn('/chat');
  await button(page, 'Open conversation settings').click();
  await row(page, 'Temperature 0.7').click();
  const slider = page.getByRole('slider', { name: 'Temperature' });
  const expectValue = (value: string) => expect(slider).toHaveAttribute('aria-valuetext', value);

  await slider.hover({ position: { x: 2, y: 20 } });
  await page.mouse.down();
  await expectValue('0.1');
  await page.mouse.move(page.viewportSize()!.width - 1, 100, { steps: 5 });
  await page.mouse.up();
  await expectValue('1.0');

  await slider.press('ArrowLeft');
  await expectValue('0.9');
  await expectAccessible(page);

  // The very middle is between 0.5 and 0.6, and a pointer has whole pixels only.
  const position = { x: (await slider.boundingBox())!.width / 2 + 1, y: 20 };
  await (hasTouch ? slider.tap({ position }) : slider.click({ position }));
  await expectValue('0.6');
  await button(page, 'Apply').click();
  await expect(row(page, 'Temperature')).toContainText('0.6');
});

test("a new chat's choices reach its messages, and a refused save says so", async ({ page, app, portal }) => {
  await app.openSignedIn('/chat');
  await button(page, 'Open conversation settings').click();
  await pickModel(page, 'Grok 4.5');
  await row(page, 'Reasoning Effort').click();
  await page.getByRole('radio', { name: /^High/ }).click();
  await button(page, 'Apply').click();
  await closeSheet(page);

  await button(page, 'Open chat settings').click();
  await row(page, 'Add to folder').click();
  await row(page, 'Work').click();
  await row(page, 'Chat Settings').click();
  await row(page, 'Plugins').click();
  await page.getByRole('checkbox', { name: /^Weather/ }).press('Space');
  await expect(page.getByRole('radio', { name: 'Manual' })).toBeChecked();
  await expectAccessible(page);
  await button(page, 'Go back').click();
  await row(page, 'Encryption').click();
  await page.getByRole('radio', { name: /^Disabled/ }).click();
  await expect.poll(() => portal.control.readSettings().orvaneMode).toBe('disabled');
  await closeSheet(page);

  portal.control.scriptAnswer({ text: 'The first answer' });
  await send(page, 'Hello');
  await expect(page.getByText('The first answer').first()).toBeVisible();
  const chosen = { folderId: DEMO_FOLDERS.work, plugins: expect.arrayContaining(['weather']) };
  expect(chatRequests(portal)).toMatchObject([{ ...chosen, reasoningEffort: 'high' }]);

  portal.control.addFault({
    method: 'PATCH',
    path: '/api/storage?type=dialog',
    status: 500,
    body: { error: 'Disk full' },
  });
  await button(page, 'Open conversation settings').click();
  await row(page, 'Reasoning Effort High').click();
  await page.getByRole('radio', { name: /^Low/ }).click();
  await button(page, 'Apply').click();
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText('Disk full');
  await closeSheet(page);
  await send(page, 'And again');
  await expect.poll(() => chatRequests(portal)[1]).toMatchObject({ ...chosen, reasoningEffort: 'low' });
});

test('a tile opens the file dialog, and the sheet closes after the pick', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await button(page, 'Open chat settings').click();
  const choosing = page.waitForEvent('filechooser');
  await row(page, 'Photos').tap();
  await (await choosing).setFiles({ name: 'holiday.png', mimeType: 'image/png', buffer: Buffer.from('png') });
  await sheetsGone(page);
  await expect(page.getByText('holiday.png').or(page.getByLabel('holiday.png')).first()).toBeVisible();
});
