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
