import { DEMO_COLLECTIONS, DEMO_RUNS, demoItemId } from '../../portal/media/seedMedia.ts';
import { expect, test } from '../support/fixtures.ts';
import { screenshot } from './screenshot.ts';

test.beforeEach(({ portal, language }) => portal.control.patchSettings({ preferredLanguage: language }));

test('the studio', async ({ page, app, t }) => {
  await app.openSignedIn('/studio');
  await page.getByPlaceholder(t('common.mediaStudio.promptPlaceholder.image')).fill('A slow river between hills');
  await page.getByRole('button', { name: t('common.mediaStudio.enhance'), exact: true }).click();
  await expect(page.getByText(t('common.mediaStudio.enhancedPrompt'))).toBeVisible();
  await page.getByRole('button', { name: t('common.mediaStudio.generate'), exact: true }).click();
  await screenshot(page, 'studio-images');
  await page.getByRole('button', { name: t('common.mediaStudio.collections.title') }).scrollIntoViewIfNeeded();
  await screenshot(page, 'studio-results');

  await page.getByRole('radio', { name: t('common.mediaStudio.tabs.videos') }).click();
  await page.getByRole('radio', { name: 'Seedance 1.5 Pro' }).click();
  await page.getByRole('button', { name: t('common.mediaStudio.advanced') }).click();
  await screenshot(page, 'studio-videos');
  await page.getByRole('radio', { name: t('common.mediaStudio.tabs.music') }).click();
  await page.getByRole('switch', { name: t('common.mediaStudio.fields.customMode') }).click();
  await screenshot(page, 'studio-music');
});

test('library, items and collections', async ({ page, app, t }) => {
  await app.openSignedIn('/media/library?type=image');
  await expect(page.getByRole('button', { name: 'Tuscan hills' })).toBeVisible();
  await screenshot(page, 'studio-library');
  await page.getByRole('button', { name: 'Tuscan hills' }).click();
  await screenshot(page, 'studio-image');
  await page.getByRole('button', { name: t('common.mediaStudio.detail.collectionShort') }).click();
  await page.getByRole('button', { name: 'Poster drafts' }).click();
  await screenshot(page, 'studio-collect');

  await app.open(`/media/${demoItemId('music', 1)}?type=music`);
  await expect(page.getByText('Folk, acoustic')).toBeVisible();
  await screenshot(page, 'studio-track');
  await page.getByRole('button', { name: t('common.mediaStudio.detail.shareShort') }).click();
  await screenshot(page, 'studio-link');
  await app.open(`/media/collection/${DEMO_COLLECTIONS.landscapes}?kind=gallery`);
  await expect(page.getByText('Desert dunes')).toBeVisible();
  await screenshot(page, 'studio-gallery');
  await app.open('/media/collections?type=image');
  await expect(page.getByText('Landscapes')).toBeVisible();
  await screenshot(page, 'studio-galleries');
});

test('runs, a video and the dialogs', async ({ page, app, portal, t }) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await app.openSignedIn(`/media/${DEMO_RUNS.image}?type=image&kind=run`);
  await expect(button(t('common.mediaStudio.detail.openInLibrary'))).toBeVisible();
  await screenshot(page, 'studio-run');

  await app.open(`/media/${demoItemId('video', 1)}?type=video`);
  await expect(page.getByRole('heading', { name: 'Sunrise time lapse' })).toBeVisible();
  await screenshot(page, 'studio-video');
  portal.control.addFault({ method: 'PATCH', path: '/api/video/*', status: 500, body: { error: 'Try again later' } });
  await button(t('common.mediaStudio.detail.renameShort')).click();
  await page.getByRole('textbox').press('Enter');
  await expect(page.getByRole('dialog').getByRole('alert')).toBeVisible();
  await screenshot(page, 'studio-rename-refused');

  await app.open('/media/library?type=music');
  await expect(page.getByText('Night drive')).toBeVisible();
  await screenshot(page, 'studio-tracks');
});

test('the studio when nothing can be read', async ({ page, app, portal, t }) => {
  portal.control.switchOn('runs-500');
  portal.control.switchOn('media-lists-500');
  await app.openSignedIn('/studio');
  await expect(page.getByRole('alert')).toHaveCount(2);
  await page.getByRole('button', { name: t('common.mediaStudio.collections.title') }).scrollIntoViewIfNeeded();
  await screenshot(page, 'studio-failed');
  await app.open('/media/library');
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'studio-library-failed');
});

test.describe(() => {
  test.use({ portalOptions: { seed: 'empty' } });

  test('the studio of a new account', async ({ page, app, t }) => {
    await app.openSignedIn('/studio');
    await expect(page.getByText(t('common.mediaStudio.library.empty.image'))).toBeVisible();
    await page.getByRole('button', { name: t('common.mediaStudio.collections.title') }).scrollIntoViewIfNeeded();
    await screenshot(page, 'studio-empty');
  });
});
