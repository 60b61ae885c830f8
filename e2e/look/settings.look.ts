import { DEMO } from '../../portal/seed/accounts.ts';
import { expect, test } from '../support/fixtures.ts';
import { settingsRows, untilLoaded } from '../support/settings.ts';
import { screenshot } from './screenshot.ts';

test('every screen of the settings', async ({ page, app, portal, language, t }) => {
  test.slow();
  portal.control.patchSettings({ preferredLanguage: language });
  await app.openSignedIn('/settings');
  await expect(settingsRows(page)).toHaveCount(24);
  const goBack = page.getByRole('button', { name: t('common.mobileSettings.back'), exact: true });

  for (const row of await settingsRows(page).all()) {
    await row.click();
    await expect(goBack).toBeVisible();
    await untilLoaded(page);
    const name = page.url().split('/').at(-1);
    if (name === 'priming')
      await page
        .getByRole('button', { name: t('common.mobileSettings.priming.edit') })
        .last()
        .click();
    await screenshot(page, `settings-${name}`);
    if (name === 'help-docs') {
      await page.getByRole('button', { name: /Getting started|Erste Schritte/ }).click();
      await screenshot(page, 'settings-help-article');
      await goBack.click();
    }
    await goBack.click();
  }
});

test('the settings when they are empty, locked or fail', async ({ page, app, portal, language, t }) => {
  const { control } = portal;
  control.patchSettings({ preferredLanguage: language });
  control.switchOn('settings-save-500', 1);
  await app.openSignedIn('/settings/worker-model');
  await page.getByRole('switch').first().click();
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'settings-save-failed');

  control.addFault({ path: '/api/user/usage', status: 500, body: { error: 'The usage is unavailable' } });
  await app.open('/settings/usage');
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'settings-usage-failed');

  control.addFault({ path: '/api/storage?type=share', body: { shares: [] } });
  await app.open('/settings/shares');
  await expect(page.getByText(t('common.mobileSettings.shares.empty'))).toBeVisible();
  await screenshot(page, 'settings-shares-empty');

  control.switchOn('policy-locks-all');
  await app.open('/settings/orvane-mode');
  await expect(page.getByText(t('common.mobileSettings.orvaneMode.readOnly'))).toBeVisible();
  await screenshot(page, 'settings-locked');
});

test('an incomplete export, and the steps of a deletion', async ({ page, app, portal, t }) => {
  await app.openSignedIn('/settings/data-export');
  const start = page.getByRole('button', { name: t('common.mobileSettings.dataExport.start') });
  await expect(start).toBeVisible();
  portal.control.switchOn('export-one-500');
  await start.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'settings-export-incomplete');

  portal.control.switchOn('deletion-rate-limit', 1);
  await app.open('/settings/delete-account');
  await page.getByRole('textbox').first().fill(DEMO.email);
  await page.getByRole('textbox').last().fill('I WANT TO DELETE MY ACCOUNT');
  const goOn = page.getByRole('button', { name: t('common.mobileSettings.deleteAccount.continue') });
  await goOn.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'settings-deletion-refused');
  await goOn.click();
  await expect(page.getByText(t('common.mobileSettings.deleteAccount.finalTitle'))).toBeVisible();
  await screenshot(page, 'settings-deletion-last-step');
});
