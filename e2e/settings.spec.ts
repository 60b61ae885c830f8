import type { Page } from '@playwright/test';
import { DEMO_CHATS } from '../portal/seed/ids.ts';
import { expectAccessible } from './support/accessibility.ts';
import { attach, attachment, button, chatRequests, send, sheetsGone, textFile } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { settingsRows, untilLoaded } from './support/settings.ts';
import { openSettings } from './support/signIn.ts';
import { tapTwice } from './support/touch.ts';

const toggle = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });
const radio = (page: Page, name: string) => page.getByRole('radio', { name: new RegExp(`^${name}`) });
const back = (page: Page) => button(page, 'Go back').click();

for (const first of [0, 6, 12, 18]) {
  test(`rows ${first + 1} to ${first + 6} open a loaded, accessible screen, and after a reload back leads to the tab`, async ({
    page,
    app,
  }) => {
    test.slow();
    await app.openSignedIn('/settings');
    await expect(settingsRows(page)).toHaveCount(24);
    for (let position = first; position < first + 6; position++) {
      await settingsRows(page).nth(position).click();
      await expect(page).toHaveURL(/\/settings\/./);
      await page.reload();
      await expect(button(page, 'Go back')).toBeVisible();
      await untilLoaded(page);
      await expect(page.getByRole('alert')).toHaveCount(0);
      await expectAccessible(page);
      await back(page);
      await expect(page).toHaveURL(/\/settings$/);
    }
  });
}

const WRITES = [
  {
    path: 'chat-behavior',
    control: (page: Page) => toggle(page, 'Restore last conversation on reload'),
    stored: { restoreLastConversationOnReload: false },
  },
  {
    path: 'image-processing',
    control: (page: Page) => radio(page, 'Always secure'),
    stored: { imageProcessingMode: 'secure' },
  },
  { path: 'orvane-mode', control: (page: Page) => radio(page, 'Disabled'), stored: { orvaneMode: 'disabled' } },
  { path: 'timezone', control: (page: Page) => radio(page, 'Europe/Athens'), stored: { timezone: 'Europe/Athens' } },
  {
    path: 'orvane-manager',
    control: (page: Page) => toggle(page, 'Français'),
    elsewhere: { orvaneLanguages: ['ja'] },
    stored: { orvaneLanguages: ['ja', 'fr'] },
  },
  {
    path: 'worker-model',
    control: (page: Page) => toggle(page, 'Enable background indexing'),
    elsewhere: { workerModel: { tier: 'advanced', indexing: { batchSize: 50 } } },
    stored: { workerModel: { tier: 'advanced', indexing: { enabled: true, batchSize: 20 } } },
  },
  {
    path: 'priming',
    control: (page: Page) => toggle(page, 'Entry enabled').first(),
    before: { primingData: [{ id: 'a' }] },
    elsewhere: { primingData: [{ id: 'a', userInput: 'Edited there' }, { id: 'b' }] },
    stored: { primingData: [{ id: 'a', userInput: 'Edited there', enabled: false }, { id: 'b' }] },
  },
];

for (const { path, control: find, before = {}, elsewhere = {}, stored } of WRITES) {
  test(`${path}: a refused change is not shown, and a stored one keeps what changed elsewhere`, async ({
    page,
    app,
    portal,
  }) => {
    const { control } = portal;
    control.patchSettings(before);
    await app.openSignedIn(`/settings/${path}`);
    await expect(find(page)).toBeEnabled();
    const checked = await find(page).isChecked();

    control.switchOn('settings-save-500', 1);
    await find(page).click();
    await expect(page.getByRole('alert')).toBeInViewport();
    await expect(find(page)).toBeChecked({ checked });

    // The focus has stayed on the control while it was disabled.
    control.patchSettings({ ...elsewhere, simplifiedChatView: false });
    await page.keyboard.press('Space');
    await expect(find(page)).toBeChecked({ checked: !checked });
    await expect(page.getByRole('alert')).toHaveCount(0);
    expect(control.readSettings()).toMatchObject({ ...stored, simplifiedChatView: false });
  });
}

test('a priming entry is stored with its first save and keeps its typed texts until then; deleting takes two taps', async ({
  page,
  app,
  portal,
}) => {
  const { control } = portal;
  control.patchSettings({ primingData: [] });
  await app.openSignedIn('/settings/priming');
  await button(page, 'Add entry').click();
  await page.getByRole('textbox', { name: 'Your message' }).fill('Call me Ada');
  await page.reload();
  await expect(page.getByRole('textbox', { name: 'Your message' })).toHaveValue('Call me Ada');
  expect(control.readSettings().primingData).toEqual([]);
  control.switchOn('settings-save-500', 1);
  await button(page, 'Save').click();
  await expect(page.getByRole('alert')).toContainText('Storage is busy');

  control.patchSettings({ primingData: [] });
  await button(page, 'Save').press('Enter');
  await expect(toggle(page, 'Entry enabled')).toBeFocused();
  await button(page, 'Delete').click();
  expect(control.readSettings().primingData).toMatchObject([{ userInput: 'Call me Ada' }]);
  await button(page, 'Really delete?').click();
  await expect(page.getByText('No priming entries yet.')).toBeVisible();
});

test('a priming text that another device has changed stays beside the edit', async ({ page, app, portal }) => {
  const { control } = portal;
  const entry = { id: 'a', enabled: true, userInput: 'Hi', assistantResponse: 'Yes' };
  control.patchSettings({ primingData: [entry] });
  await app.openSignedIn('/settings/priming');
  await button(page, 'Edit').click();
  await page.getByRole('textbox', { name: 'Your message' }).fill('Typed here');
  control.patchSettings({ primingData: [{ ...entry, userInput: 'Typed elsewhere' }] });
  await button(page, 'Save').click();
  for (const name of ['Typed elsewhere', 'Typed here']) await expect(page.getByRole('group', { name })).toBeVisible();
  expect(control.readSettings().primingData).toMatchObject([
    { userInput: 'Typed elsewhere' },
    { userInput: 'Typed here' },
  ]);
});

test('a policy hides rows, or locks them with a note', async ({ page, app, portal }) => {
  const { control } = portal;
  control.switchOn('policy-hides-all');
  await app.openSignedIn('/settings');
  await expect(settingsRows(page)).toHaveCount(13);
  await app.open('/settings/connected-services');
  await expect(page.getByText('5 connected')).toBeVisible();
  await expect(page.getByText('Microsoft 365')).toHaveCount(0);
  expect(control.requests({ path: '/api/user/credentials' })).toEqual([]);

  control.switchOff('policy-hides-all');
  control.switchOn('policy-locks-all');
  await app.open('/settings/orvane-manager');
  await expect(page.getByText(/managed by your administrator/)).toBeVisible();
  await expect(toggle(page, 'Japan')).toBeChecked();
  await expect(page.getByRole('switch', { disabled: false })).toHaveCount(0);
});

test('a new default model also becomes the model of the open chat @tablet-only', async ({ page, app, portal }) => {
  portal.control.patchSettings({ selectedConversation: DEMO_CHATS.statistics });
  await app.openSignedIn('/chat');
  await expect(page.getByRole('article').first()).toBeVisible();
  await openSettings(page);
  await button(page, 'Default Model').click();
  await page.getByRole('button', { name: /^Default Model\s*Auto/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Grok 4.5', exact: true }).click();
  await sheetsGone(page);
  await expect(page.getByRole('button', { name: /^Default Model\s*Grok 4.5/ })).toBeVisible();
  await back(page);
  await page.getByRole('navigation').getByRole('button', { name: 'Chat', exact: true }).click();
  await app.leave();
  await app.comeBack();
  await send(page, 'Which model are you?');
  await expect.poll(() => chatRequests(portal)).toMatchObject([{ model: { name: 'Grok 4.5' } }]);
});

test('the image processing and Orvane modes reach the new chat that is open behind them @tablet-only', async ({
  page,
  app,
  portal,
}) => {
  portal.control.patchSettings({ restoreLastConversationOnReload: false, imageProcessingMode: 'direct' });
  await app.openSignedIn('/chat');
  await openSettings(page);
  for (const [row, choice] of [
    ['Image Processing', 'Always secure'],
    ['Orvane Mode', 'Preview Mode'],
  ] as const) {
    await button(page, row).click();
    await radio(page, choice).click();
    await expect(radio(page, choice)).toBeChecked();
    await back(page);
  }
  await page.getByRole('navigation').getByRole('button', { name: 'Chat', exact: true }).click();

  // With "ask" or "direct", a PDF would be processed directly.
  await attach(page, [{ ...textFile('report.pdf'), mimeType: 'application/pdf' }]);
  await expect(attachment(page, 'report.pdf')).toContainText('Ready');
  await send(page, 'Summarise this');
  await page.getByRole('dialog', { name: 'Privacy preview' }).getByRole('button', { name: 'Send' }).click();
  await expect
    .poll(() => chatRequests(portal))
    .toMatchObject([{ orvaneMode: 'preview', messages: [{ files: [{ processing_mode: 'secure' }] }] }]);
});

test('time zones are found by name and by offset, and the stored one always has a row', async ({
  page,
  app,
  portal,
}) => {
  portal.control.patchSettings({ timezone: 'UTC' });
  // Firefox lists these as well, between the heading "UTC" and the zone.
  await page.addInitScript(() => {
    const zones = [...Array(40).keys()].map((hour) => `Etc/GMT-${hour}`).concat(Intl.supportedValuesOf('timeZone'));
    Intl.supportedValuesOf = () => zones;
  });
  await app.openSignedIn('/settings/timezone');
  await expect(radio(page, 'UTC')).toBeChecked();
  const search = page.getByRole('textbox', { name: 'Search timezones' });
  await search.fill('GMT+5:45');
  await expect(page.getByRole('radio')).toHaveText([/^Asia\/Kath?mandu/]);
  await search.fill('new york');
  await expect(page.getByRole('radio')).toHaveText([/^America\/New_York/]);
  await search.fill(' berlin');
  await expect(page.getByRole('radio')).toHaveCount(1);
  for (const key of ['Tab', 'Tab', 'Space']) await page.keyboard.press(key);
  await expect(radio(page, 'Europe/Berlin')).toBeChecked();
});

test('consents are granted one by one and reset together', async ({ page, app }) => {
  await app.openSignedIn('/settings/privacy');
  await expect(button(page, 'Reset all consents')).toBeDisabled();
  for (const name of ['External research (grounding)', 'Weather']) {
    await toggle(page, name).click();
    await expect(toggle(page, name)).toBeChecked();
  }
  await button(page, 'Reset all consents').click();
  await expect(page.getByRole('switch', { checked: true })).toHaveCount(0);
});

test('a shared link opens until a second tap on the same row revokes it', async ({ page, app, context, request }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await app.openSignedIn('/settings/shares');
  const [newest, other] = [page.getByRole('group').first(), page.getByRole('group').nth(1)];
  await newest.getByRole('button', { name: 'Copy link' }).click();
  await expect(newest).toContainText('Copied');
  const link = await page.evaluate(() => navigator.clipboard.readText());
  expect(await (await request.get(link)).text()).toContain('Postgres');

  await other.getByRole('button', { name: 'Revoke' }).click();
  await newest.getByRole('button', { name: 'Revoke' }).click();
  await expect(newest).toContainText('Really revoke?');
  await expect(other).not.toContainText('Really revoke?');
  await newest.getByRole('button', { name: 'Revoke' }).click();
  await expect(page.getByRole('group')).toHaveCount(2);
  expect((await request.get(link)).status()).toBe(404);
});

test('a help article fails with a retry, and its link opens', async ({ page, app, portal }) => {
  portal.control.addFault({ path: '/api/docs?lang=en', times: 2, status: 200, body: '' });
  await app.openSignedIn('/settings/help-docs');
  await button(page, 'Getting started').click();
  await button(page, 'Try again').click();
  const opening = page.context().waitForEvent('page');
  await page.getByRole('link', { name: 'terms of use' }).click();
  await expect(await opening).toHaveURL(/\/terms$/);
  await back(page);
  await button(page, 'Protecting personal data').click();
  await expect(page.getByRole('heading', { name: 'Protecting personal data' }).first()).toBeVisible();

  // The browser's own back closes the article, and after a reload the header's does too.
  await page.goBack();
  await button(page, 'Getting started').click();
  await expect(page.getByRole('link', { name: 'terms of use' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('link', { name: 'terms of use' })).toBeVisible();
  await back(page);
  await expect(button(page, 'Protecting personal data')).toBeVisible();

  await button(page, 'Getting started').click();
  await expect(page.getByRole('link', { name: 'terms of use' })).toBeVisible();
  await tapTwice(page, button(page, 'Go back'), 150);
  await expect(button(page, 'Language')).toBeVisible();
});
