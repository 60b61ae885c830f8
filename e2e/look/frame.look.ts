import { expect, test } from '../support/fixtures.ts';
import { screenshot } from './screenshot.ts';

test('the settings, the language screen and the offline banner', async ({ page, app, portal, language, t }) => {
  portal.control.patchSettings({ preferredLanguage: language });
  await app.openSignedIn('/settings');
  await expect(page.getByText(/^Version /)).toBeVisible();
  await screenshot(page, 'settings');

  await page.getByRole('button', { name: t('common.mobileSettings.rows.language') }).click();
  await expect(page.getByRole('radio', { name: 'Deutsch' })).toBeVisible();
  await screenshot(page, 'settings-language');

  await portal.pause();
  await page.getByRole('radio', { checked: true }).click();
  await page.getByRole('button', { name: t('common.mobileSettings.back') }).click();
  await page.getByRole('button', { pressed: true }).click();
  await expect(page.getByText(t('common.chat.offline.banner'))).toBeVisible();
  await screenshot(page, 'offline');
});

test('the sidebar with every section', async ({ page, app, t }) => {
  await app.openSignedIn('/agents');
  await expect(page.getByText('Proofreader')).toBeVisible();
  const toggle = page.getByRole('button', { name: t('common.frame.openNavigation') });
  if (await toggle.isVisible()) await toggle.click();
  await screenshot(page, 'sidebar-sections');
});
