import type { Locator, Page } from '@playwright/test';
import { drawPicture } from '../portal/media/files/drawPicture.ts';
import { DEMO_RUNS } from '../portal/media/seedMedia.ts';
import { expectAccessible } from './support/accessibility.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const choice = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
const promptField = (page: Page) => page.getByPlaceholder(/^Describe the/);
const card = (page: Page, text: string) => page.getByTestId('run-card').filter({ hasText: text, visible: true });

async function generate(page: Page, prompt: string) {
  await promptField(page).fill(prompt);
  await button(page, 'Generate').click();
}

test('from the empty chat to a picture that can be zoomed @tablet', async ({ page, app, portal }) => {
  portal.control.patchSettings({ restoreLastConversationOnReload: false });
  await app.openSignedIn('/chat');
  await button(page, 'Create an image').click();
  await promptField(page).fill('A slow green hill');
  await button(page, 'Enhance').click();
  await expect(page.getByText('A slow green hill, soft evening light')).toBeVisible();
  await expectAccessible(page);
  await promptField(page).press('s');
  await expect(page.getByText('Enhanced prompt')).toBeHidden();

  await button(page, 'Generate').dblclick({ delay: 40 });
  await expect(button(page, 'Generate')).toHaveText('Started');
  await expect(card(page, 'green hills')).toContainText(/[1-9]%/);
  expect(portal.control.requests({ method: 'POST', path: '/api/image-runs' })).toHaveLength(1);
  portal.control.media.finishRuns();
  await expect(button(page, 'A slow green hills').locator('img')).toBeVisible();

  await card(page, 'green hills').click();
  await button(page, 'Open in library').click();
  await expect(page.getByRole('heading', { name: 'A slow green hills' })).toBeVisible();
  await expect.poll(() => portal.control.media.openStreams()).toBe(1);
  const picture = page.getByRole('img', { name: 'A slow green hills' });
  const height = async () => Math.round((await picture.boundingBox())?.height ?? 0);
  await picture.dblclick();
  await expect.poll(height).toBe(800);
  await page.keyboard.press('0');
  await page.keyboard.press('+');
  await expect.poll(height).toBe(480);
  await expectAccessible(page);
});

test('an enhanced prompt serves only its prompt and type; a song outlasts a reload', async ({ page, app, portal }) => {
  portal.control.switchOn('enhance-slow', 1);
  await app.openSignedIn('/studio');
  await promptField(page).fill('Hill');
  await button(page, 'Enhance').click();
  await expect(page.getByText('Enhancing...')).toBeVisible();
  await promptField(page).fill('Hills');
  await expect(page.getByText('Enhancing...')).toBeHidden();
  await expect(page.getByText('Enhanced prompt')).toBeHidden();

  await button(page, 'Enhance').click();
  await expect(page.getByText('Enhanced prompt')).toBeVisible();
  await button(page, 'Open navigation menu').click();
  await button(page, 'Create New').click();
  await page.getByRole('menuitem', { name: 'Music' }).click();
  await expect(choice(page, 'Suno V5')).toBeInViewport();
  await expect(page.getByPlaceholder(/^Describe the song/)).toHaveValue('Hills');
  await expect(page.getByText('Enhanced prompt')).toBeHidden();

  await page.getByRole('switch', { name: /^Custom mode/ }).click();
  await page.getByRole('textbox', { name: 'Lyrics' }).fill('Over the hills');
  await page.reload();
  await button(page, 'Open navigation menu').click();
  await button(page, 'Create New').click();
  await page.getByRole('menuitem', { name: 'Music' }).click();
  await expect(page.getByRole('textbox', { name: 'Lyrics' })).toHaveValue('Over the hills');
});

test("a video's options fit together, it takes a frame, and it plays", async ({ page, app, portal }) => {
  await app.openSignedIn('/studio');
  await choice(page, 'Videos').click();
  await choice(page, 'Runway Gen-4').click();
  await choice(page, '10s').click();
  await expect(choice(page, '1080p — 1080p resolution only available with 5s duration')).toBeDisabled();

  await choice(page, 'Kling 3.0').click();
  await expect(page.getByRole('radiogroup', { name: 'Aspect ratio' })).toBeHidden();
  await button(page, 'Advanced').click();
  await promptField(page).fill('Dawn');
  const answerUploads = await holdRequests(page, 'POST', '**/api/video/upload-image');
  for (const frame of ['Start frame', 'End frame']) {
    const chooser = page.waitForEvent('filechooser');
    await button(page, frame).click();
    await (
      await chooser
    ).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: drawPicture(frame, { width: 8, height: 8 }) });
    if (frame === 'Start frame') await expect(button(page, 'Generate')).toBeDisabled();
    answerUploads();
    await expect(button(page, `${frame} set`)).toBeVisible();
  }
  await button(page, 'Remove frame').first().click();
  await expectAccessible(page);
  await button(page, 'Generate').click();
  await expect(card(page, 'Dawn')).toContainText('Completed');
  const [sent] = portal.control.requests({ method: 'POST', path: '/api/video-runs' });
  expect(sent?.body).toMatchObject({
    duration: 10,
    qualityMode: 'std',
    endImageUrl: expect.stringContaining('/api/images/'),
  });
  expect(sent?.body).not.toHaveProperty('startImageUrl');

  await button(page, 'Dawn 0:04').click();
  await button(page, 'Play video').click();
  const video = page.locator('video');
  await expect.poll(() => video.evaluate((element: HTMLVideoElement) => element.currentTime)).toBeGreaterThan(0);
  const afterSeek = await video.evaluate(async (element: HTMLVideoElement) => {
    element.pause();
    element.currentTime = 2;
    await new Promise((resolve) => element.addEventListener('seeked', resolve));
    return element.currentTime;
  });
  expect(afterSeek).toBeCloseTo(2);
});

test('cancel, retry and the limit of active runs', async ({ page, app, portal }) => {
  await app.openSignedIn('/studio');
  await generate(page, 'slow one');
  await card(page, 'slow one').getByRole('button', { name: 'Cancel run' }).click();
  await generate(page, 'slow two');
  await expect(card(page, 'slow two')).toBeVisible();

  const answerRetry = await holdRequests(page, 'POST', '**/api/image-runs');
  await card(page, 'Cancelled').getByRole('button').first().click();
  await expect(card(page, 'slow two')).toBeHidden();
  await card(page, 'Cancelled').getByRole('button', { name: 'Retry run' }).click();
  await button(page, 'Go back').click();
  await expect(card(page, 'Cancelled').getByRole('button', { name: 'Retry run' })).toBeDisabled();
  await expect(card(page, 'slow two').getByRole('button', { name: 'Cancel run' })).toBeEnabled();
  answerRetry();
  await expect(card(page, 'Cancelled')).toContainText('Started');
  await expect(card(page, 'slow one')).toHaveCount(2);
  await expect(page.getByText('3 active')).toBeVisible();
  await generate(page, 'slow three');
  await expect(page.getByRole('alert')).toHaveText('Too many active runs. Wait for one to finish, then try again.');

  portal.control.switchOn('run-cancel-404');
  await card(page, 'slow two').getByRole('button', { name: 'Cancel run' }).click();
  await expect(card(page, 'This run is no longer available')).toContainText('slow two');
});

test('a start whose answer got lost says so in view, below the button or on its card, also the second time', async ({
  page,
  app,
  portal,
}) => {
  await page.setViewportSize({ width: 375, height: 553 });
  await app.openSignedIn('/studio');
  await promptField(page).fill('slow one');

  const reason = page.getByRole('alert').filter({ hasText: 'may have started' });
  async function loseAnswersTo(control: Locator) {
    for (let attempt = 0; attempt < 2; attempt++) {
      portal.control.addFault({ method: 'POST', path: '/api/image-runs', times: 1, status: 504, body: '' });
      await control.evaluate((element) => element.scrollIntoView({ block: 'end' }));
      await control.click();
      await expect(reason).toBeInViewport({ ratio: 1 });
    }
  }
  await loseAnswersTo(button(page, 'Generate'));
  await button(page, 'Generate').click();
  await button(page, 'Cancel run').click();
  await loseAnswersTo(button(page, 'Retry run'));

  await choice(page, 'Music').click();
  await choice(page, 'Images').click();
  await expect(reason).toBeVisible();
  await page.waitForTimeout(300);
  await expect(choice(page, 'Images')).toBeInViewport({ ratio: 1 });
});

test('impatient taps cancel a run without a retry, and retry it once, though another button comes under the finger', async ({
  page,
  app,
  portal,
}) => {
  await app.openSignedIn('/studio');
  await generate(page, 'slow one');
  const countRequests = () => portal.control.requests({ path: '/api/image-runs*' }).length;
  async function tapThrice(target: Locator) {
    await target.scrollIntoViewIfNeeded();
    const place = (await target.boundingBox())!;
    const count = countRequests();
    for (let tap = 0; tap < 3; tap++) {
      await page.touchscreen.tap(place.x + place.width / 2, place.y + place.height / 2);
      await page.waitForTimeout(800);
    }
    expect(countRequests()).toBe(count + 1);
  }
  const retry = button(page, 'Retry run');
  await tapThrice(button(page, 'Cancel run'));
  await expect(retry).toBeEnabled();
  await tapThrice(retry);
  await expect(card(page, 'Cancelled')).toContainText('Started');
  await expect(retry).toBeEnabled();
});

test('after the event stream has closed, polls keep the cards up to date', async ({ page, app, portal }) => {
  portal.control.addFault({ path: '/api/sse/media-runs', cutAfterEvents: 0 });
  const id = portal.control.media.putRun({ progress: 10, details: { prompt: 'Polled' } });
  await app.openSignedIn('/studio');
  await expect(card(page, 'Polled')).toContainText('10%');
  portal.control.media.putRun({ id, progress: 70 });
  await expect(card(page, 'Polled')).toContainText('70%', { timeout: 25_000 });
  expect(portal.control.requests({ path: '/api/sse/media-runs' })).toHaveLength(1);
});

test('image models that fail say so in their place, and a refresh brings them', async ({ page, app, portal }) => {
  portal.control.addFault({ path: '/api/images/providers', status: 500, body: {} });
  await app.openSignedIn('/studio');
  await expect(page.getByRole('alert')).toBeVisible();
  const place = await promptField(page).boundingBox();
  portal.control.clearFaults();
  await button(page, 'Refresh').click();
  await expect(choice(page, 'GPT Image 1.5')).toBeVisible();
  expect(await promptField(page).boundingBox()).toEqual(place);
});

test('lists that fail say so, and load at the next try', async ({ page, app, portal }) => {
  portal.control.switchOn('runs-500');
  portal.control.switchOn('media-lists-500');
  await app.openSignedIn('/studio');
  await expect(button(page, 'Try again')).toHaveCount(2);
  await expect(page.getByText(/No .* yet|0 items/)).toBeHidden();

  await button(page, 'Collections').click();
  await expect(page.getByRole('heading', { name: 'Galleries' })).toBeVisible();
  await expect(button(page, 'Try again')).toHaveCount(1);
  await expect(page.getByText('No galleries yet.')).toBeHidden();
  portal.control.switchOff('media-lists-500');
  await button(page, 'Try again').click();
  await expect(button(page, 'Landscapes 3 items')).toBeVisible();

  await app.open(`/media/${DEMO_RUNS.image}?type=image&kind=run`);
  await expect(page.getByRole('alert')).toContainText('Storage is busy');
  portal.control.clearFaults();
  await button(page, 'Try again').click();
  await expect(button(page, 'Open in library')).toBeVisible();
  await app.open('/media/gone?kind=run');
  await expect(page.getByText('This run is no longer available.')).toBeVisible();
});

test('two panes become one with nothing lost, by keyboard alone @tablet-only', async ({ page, app, portal }) => {
  await page.setViewportSize({ width: 1100, height: 820 });
  await app.openSignedIn('/studio');
  await expect(choice(page, 'Seedream 4.5')).toBeVisible();
  await choice(page, 'Images').focus();
  async function tabTo(target: ReturnType<typeof button>) {
    await expect(async () => {
      await page.keyboard.press('Tab');
      await expect(target).toBeFocused({ timeout: 1 });
    }).toPass({ intervals: [0], timeout: 20_000 });
  }
  await tabTo(choice(page, 'Seedream 4.5'));
  await page.keyboard.press('Space');
  await tabTo(button(page, 'Advanced'));
  await page.keyboard.press('Enter');
  await page.keyboard.press('Tab');
  await page.keyboard.type('blur');
  await tabTo(promptField(page));
  await page.keyboard.type('slow dunes');
  await expect(page.getByRole('heading', { name: 'Live runs' })).toBeInViewport();
  await expect(button(page, 'Tea terraces')).toBeVisible();

  await page.setViewportSize({ width: 1099, height: 820 });
  await expect(button(page, 'Tea terraces')).toBeHidden();
  await expect(promptField(page)).toBeFocused();
  await tabTo(button(page, 'Generate'));
  await page.keyboard.press('Enter');
  await tabTo(button(page, 'Cancel run'));
  await page.keyboard.press('Enter');
  await expect(card(page, 'slow dunes')).toContainText('Cancelled');
  expect(portal.control.requests({ method: 'POST', path: '/api/image-runs' })).toMatchObject([
    { body: { provider: 'seedream_4_5', negativePrompt: 'blur' } },
  ]);
  expect(portal.control.requests({ path: '/api/sse/media-runs' })).toHaveLength(1);

  await page.setViewportSize({ width: 1100, height: 820 });
  // A new card comes first, and the cards were scrolled away from there.
  await expect(button(page, 'Tea terraces')).toBeVisible();
  await card(page, 'Completed').scrollIntoViewIfNeeded();
  await tabTo(button(page, 'Generate'));
  await page.keyboard.press('Enter');
  await expect(card(page, 'slow dunes')).toHaveCount(2);
  await expect(card(page, 'slow dunes').first()).toBeInViewport({ ratio: 1 });
});
