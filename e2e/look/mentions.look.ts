import { closeSheet, composer } from '../support/chat.ts';
import { expect, test } from '../support/fixtures.ts';
import { mention, sheet, typeAt, walk } from '../support/mentions.ts';
import { expandSheet, screenshot } from './screenshot.ts';

test.beforeEach(async ({ portal, app, language }) => {
  portal.control.patchSettings({ preferredLanguage: language, restoreLastConversationOnReload: false });
  await app.openSignedIn('/chat');
});

test('the mention sheet and its chips', async ({ page, portal, t }) => {
  const back = t('common.back');
  const external = t('common.chat.mentions.namespaces.external');
  const files = t('common.chat.mentions.namespaces.files');
  await typeAt(page);
  await screenshot(page, 'mentions-namespaces');
  await walk(page, t('common.chat.mentions.namespaces.chats'));
  await screenshot(page, 'mentions-chats');
  await sheet(page).getByRole('textbox').fill('zebra');
  await screenshot(page, 'mentions-no-matches');
  await walk(page, back, t('common.chat.mentions.namespaces.plugins'));
  await screenshot(page, 'mentions-plugins');
  await walk(page, back, files);
  await sheet(page).getByRole('textbox').fill('re');
  await screenshot(page, 'mentions-search');
  await walk(page, back, external);
  portal.control.switchOn('search-429');
  await sheet(page).getByRole('textbox').fill('over');
  await screenshot(page, 'mentions-failed');
  await closeSheet(page);

  await composer(page).fill('');
  await mention(page, external, 'Support wiki', 'Office hours');
  await mention(page, files, 'Team cloud', 'Reports', 'Select “Reports”');
  await composer(page).fill('draft an email to Ann');
  await page.getByRole('button', { name: t('common.chat.composer.send') }).click();
  await expect(page.getByRole('button', { name: t('common.chat.autoDetect.dismiss') })).toBeVisible();
  await mention(page, t('common.chat.mentions.namespaces.team'), 'Mara');
  await screenshot(page, 'mentions-chips');
});

test('the tools sheet', async ({ page, portal, t }) => {
  const pin = (name: string) => sheet(page).getByRole('button', { name: new RegExp(`^${name}: `) });
  await page.getByRole('button', { name: t('common.chat.tools.pillState.auto') }).click();
  await screenshot(page, 'tools');
  await pin('Calculator').click();
  await pin('Translator').dblclick();
  await expect
    .poll(() => JSON.stringify(portal.control.readSettings()))
    .toContain('"pinnedOffPluginIds":["translate"]');
  portal.control.switchOn('settings-save-500');
  await pin('Email').click();
  await expandSheet(page, t);
  await sheet(page).getByText('Issue tracker').scrollIntoViewIfNeeded();
  await screenshot(page, 'tools-pins');
});
