import type { Page } from '@playwright/test';
import { closeSheet } from '../support/chat.ts';
import { expect, test } from '../support/fixtures.ts';
import { screenshot } from './screenshot.ts';

const AI_FIELDS = ['temperature', 'reasoningEffort', 'maxOutputMode', 'fastMode', 'extendedCacheRetention'] as const;

const sheet = (page: Page) => page.getByRole('dialog').last();
/** A row's name begins with its label; its value follows. */
const press = (page: Page, label: string) =>
  sheet(page)
    .getByRole('button', { name: new RegExp(`^${label}`) })
    .last()
    .click();

test.beforeEach(({ portal, language }) =>
  portal.control.patchSettings({ preferredLanguage: language, restoreLastConversationOnReload: false }),
);

test('the model picker and the options of a model', async ({ page, app, portal, t }) => {
  portal.control.patchSettings({ simplifiedChatView: false, defaultModel: 'gemini-3.5-flash' });
  await app.openSignedIn('/chat');
  await page.getByRole('button', { name: t('common.chat.openConversationSettings') }).click();
  await press(page, t('common.chat.selectModel'));
  await press(page, 'Claude Opus 4.8');
  await expect(page.getByRole('dialog', { includeHidden: true })).toHaveCount(1);
  await screenshot(page, 'conversation-settings');

  for (const field of AI_FIELDS) {
    await press(page, t(`common.chat.conversationSettings.rows.${field}`));
    await screenshot(page, `conversation-settings-${field}`);
    await press(page, t('common.mobileSettings.back'));
  }

  await press(page, t('common.chat.selectModel'));
  await screenshot(page, 'model-picker');
  await press(page, 'GPT-5.4 Enterprise');
  await press(page, t('common.chat.conversationSettings.rows.verbosity'));
  await screenshot(page, 'conversation-settings-verbosity');
});

test('the views of the chat settings', async ({ page, app, portal, t }) => {
  const back = () => press(page, t('common.mobileSettings.back'));
  await app.openSignedIn('/chat');
  await page.getByRole('button', { name: t('common.chat.composer.openChatSettings') }).click();
  await screenshot(page, 'chat-settings');

  await press(page, t('common.chat.settings.rows.addToFolder'));
  await press(page, 'Travel');
  await press(page, t('common.chat.settings.rows.addToFolder'));
  await press(page, t('common.chat.settings.folder.create'));
  await screenshot(page, 'chat-settings-folder');
  await back();

  portal.control.addFault({ method: 'POST', path: '/api/storage?type=settings', status: 500 });
  await press(page, t('common.chat.settings.chatView.title'));
  await page.getByRole('radio', { checked: false }).click();
  await expect(sheet(page).getByRole('alert')).toBeVisible();
  await screenshot(page, 'chat-settings-view');
  await back();

  await press(page, t('common.chat.settings.chatSettings'));
  await screenshot(page, 'chat-settings-hub');
  for (const row of ['encryption', 'knowledgeContext', 'plugins'] as const) {
    await press(page, t(`common.chat.settings.rows.${row}`));
    await screenshot(page, `chat-settings-${row}`);
    await back();
  }
});

test('models and plugins that could not be read', async ({ page, app, portal, t }) => {
  for (const path of ['/api/models', '/api/plugins']) portal.control.addFault({ path, status: 503 });
  await app.openSignedIn('/chat');
  await page.getByRole('button', { name: t('common.chat.composer.openChatSettings') }).click();
  await press(page, t('common.chat.settings.chatSettings'));
  await press(page, t('common.chat.settings.rows.plugins'));
  await expect(sheet(page).getByRole('alert')).toBeVisible();
  await screenshot(page, 'chat-settings-plugins-failed');
  await closeSheet(page);

  await page.getByRole('button', { name: t('common.chat.selectModel') }).click();
  await expect(sheet(page).getByRole('alert')).toBeVisible();
  await screenshot(page, 'model-picker-failed');
});
