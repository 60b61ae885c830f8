import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { DEMO_COLLECTIONS, demoItemId } from '../portal/media/seedMedia.ts';
import { DEMO_CHATS } from '../portal/seed/ids.ts';
import { expectAccessible } from './support/accessibility.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';
import { pinch, swipe, tapTwice } from './support/touch.ts';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const inDialog = (page: Page, name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true });
const goBack = (page: Page) => button(page, 'Go back').click();

test('a picture is collected, moved and removed', async ({ page, app, portal }) => {
  await app.openSignedIn('/studio');
  await button(page, 'Lighthouse at sunset').click();
  await button(page, 'Collect').click();
  await page.getByPlaceholder('New collection name').fill(' Coasts ');
  await inDialog(page, 'Create').click();
  await expect(inDialog(page, 'Coasts 1 item Added')).toBeVisible();
  await inDialog(page, 'Landscapes 3 items').click();
  await expect(inDialog(page, 'Landscapes 4 items Added')).toBeVisible();
  await expectAccessible(page);
  await page.keyboard.press('Escape');
  await goBack(page);

  await button(page, 'Collections').click();
  await button(page, 'Landscapes 4 items').click();
  const rows = page.getByRole('group');
  const added = page.getByRole('group', { name: 'Lighthouse at sunset' });
  const moveUp = added.getByRole('button', { name: 'Move up' });
  await expect(rows).toHaveCount(4);
  // The second press comes while the old order is still shown.
  portal.control.addFault({ method: 'GET', path: '/api/galleries/*', delayMs: 1000, times: 1 });
  await moveUp.click();
  await moveUp.click();
  await expect(rows).toHaveText(['Tuscan hills', 'Lighthouse at sunset', 'Desert dunes', 'Northern coast']);
  await expectAccessible(page);
  await added.getByRole('button', { name: 'Remove' }).click();
  await expect(rows).toHaveCount(3);

  await button(page, 'Delete').click();
  await inDialog(page, 'Delete').click();
  await expect(page.getByRole('button', { name: /^(Coasts|Landscapes|Poster)/ })).toHaveText([/Coasts/, /Poster/]);
});

test('the library is searched, and follows a rename and a delete', async ({ page, app, portal }) => {
  await app.openSignedIn('/media/library?type=images');
  await expect(button(page, 'Desert dunes').locator('img')).toBeVisible();
  await page.getByPlaceholder('Search').fill('AUTUMN hills');
  await expect(button(page, 'Desert dunes')).toBeHidden();
  await page.getByPlaceholder('Search').fill('');
  await expect(button(page, 'Desert dunes').locator('img')).toBeVisible();
  expect(portal.control.requests({ path: `/api/images/${demoItemId('image', 4)}` })).toHaveLength(1);

  await button(page, 'Tuscan hills').click();
  await button(page, 'Rename').click();
  await page.getByPlaceholder('Title').fill('Umbrian hills');
  portal.control.addFault({ method: 'PATCH', path: '/api/images/*', status: 500, body: { error: 'Busy' }, times: 1 });
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText('Busy');
  await inDialog(page, 'Save').click();
  await expect(page.getByRole('heading', { name: 'Umbrian hills' })).toBeVisible();
  await goBack(page);

  await button(page, 'Desert dunes').click();
  await button(page, 'Delete').click();
  const refusal = { success: false, error: 'It is shared' };
  portal.control.addFault({ method: 'DELETE', path: '/api/images/*', body: refusal, times: 1 });
  await inDialog(page, 'Delete').click();
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText('It is shared');
  portal.control.addFault({ method: 'GET', path: '/api/images', delayMs: 20_000 });
  await inDialog(page, 'Delete').click();
  await expect(button(page, 'Umbrian hills')).toBeVisible();
  await expect(button(page, 'Desert dunes')).toBeHidden();
});

test('"Delete" on a picture asks, also when it is tapped twice', async ({ page, app, portal }) => {
  await app.openSignedIn(`/media/${demoItemId('image', 4)}?type=image`);
  const deletions = () => portal.control.requests({ method: 'DELETE' });
  for (const pauseMs of [120, 250, 400]) {
    await tapTwice(page, button(page, 'Delete'), pauseMs);
    await expect(inDialog(page, 'Delete')).toBeEnabled();
    expect(deletions()).toEqual([]);
    await inDialog(page, 'Cancel').click();
    await expect(page.getByRole('dialog')).toBeHidden();
  }
  await button(page, 'Delete').tap();
  await page.waitForTimeout(600);
  await inDialog(page, 'Delete').tap();
  await expect.poll(deletions).toHaveLength(1);
});

test('a picture that is opened by its address has its title, and follows a pinch and a drag', async ({ page, app }) => {
  await app.openSignedIn(`/media/${demoItemId('image', 4)}?type=image`);
  await expect(page.getByRole('heading', { name: 'Desert dunes' })).toBeVisible();
  const picture = page.getByRole('img', { name: 'Desert dunes' });
  await expect(picture).toBeVisible();
  const frame = (await picture.boundingBox())!;
  const middle = { x: frame.x + frame.width / 2, y: frame.y + frame.height / 2 };
  const scale = async () => (await picture.boundingBox())!.height / frame.height;

  await pinch(page, middle, { from: 60, to: 180 });
  await expect.poll(scale).toBeCloseTo(3, 1);
  const zoomed = (await picture.boundingBox())!;
  await swipe(page, middle, { x: middle.x + 60, y: middle.y });
  await expect.poll(async () => (await picture.boundingBox())!.x - zoomed.x).toBeCloseTo(60, 0);
  await pinch(page, middle, { from: 200, to: 40 });
  await expect.poll(() => picture.boundingBox()).toEqual(frame);

  // Fingers that part upwards and downwards must not scroll the page instead.
  await pinch(page, middle, { from: 60, to: 120, axis: 'y' });
  await expect.poll(scale).toBeCloseTo(2, 1);
  expect(await page.evaluate(() => window.visualViewport?.scale)).toBe(1);
});

test("a double-click that opens a picture doesn't zoom it @tablet-only", async ({ page, app }) => {
  await app.openSignedIn('/studio');
  await button(page, 'Lighthouse at sunset').dblclick({ delay: 40 });
  const picture = page.getByRole('img', { name: 'Lighthouse at sunset' });
  await expect(page.getByRole('heading', { name: 'Lighthouse at sunset' })).toBeVisible();
  const { height } = (await picture.boundingBox())!;
  await picture.dblclick();
  await expect.poll(async () => (await picture.boundingBox())!.height).toBeCloseTo(2.5 * height, 0);
});

test('a delete that is answered late closes no other screen', async ({ page, app }) => {
  const releaseDelete = await holdRequests(page, 'DELETE', '**/api/images/*');
  await app.openSignedIn('/media/library');
  await button(page, 'Desert dunes').click();
  await button(page, 'Delete').click();
  await inDialog(page, 'Delete').click();
  await inDialog(page, 'Cancel').click();
  await goBack(page);
  await expect(button(page, 'Tuscan hills')).toBeVisible();
  releaseDelete();
  await expect(button(page, 'Desert dunes')).toBeHidden();
  await expect(page).toHaveURL(/\/media\/library/);
});

test('a track plays until its screen is left, is saved, and is shared with anybody', async ({ page, app, browser }) => {
  await page.addInitScript(() => {
    const players = new Set<HTMLMediaElement>();
    // oxlint-disable-next-line typescript/unbound-method -- it is called with its element below
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      players.add(this);
      return play.call(this);
    };
    Object.assign(window, { isSounding: () => [...players].some(({ paused }) => !paused) });
  });
  await app.openSignedIn('/media/library?type=music');
  await page.getByRole('button', { name: /^Harbour morning/ }).click();
  await expect(page.getByText('The boats come in on a silver tide')).toBeVisible();
  await expect(page.getByRole('group', { name: 'Harbour morning' }).locator('img')).toBeVisible();

  const download = page.waitForEvent('download');
  await button(page, 'Save').click();
  const saved = (await readFile(await (await download).path())).toString('base64');
  const seconds = await page.evaluate(async (base64) => {
    const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
    return (await new AudioContext().decodeAudioData(bytes.buffer)).duration;
  }, saved);
  expect(seconds).toBeCloseTo(60);

  await button(page, 'Share').click();
  await inDialog(page, 'Copy link').click();
  await expect(inDialog(page, 'Copied')).toBeVisible();
  const stranger = await browser.newPage();
  await stranger.goto(await page.evaluate(() => navigator.clipboard.readText()));
  await expect(stranger.getByRole('heading', { name: 'Harbour morning' })).toBeVisible();
  await stranger.close();
  await inDialog(page, 'Close').click();

  await button(page, 'Play').click();
  await expect.poll(() => page.evaluate('isSounding()')).toBe(true);
  await goBack(page);
  await expect.poll(() => page.evaluate('isSounding()')).toBe(false);
});

test("an id in the address can't reach another endpoint", async ({ page, app, portal }) => {
  const id = encodeURIComponent(`../storage?type=dialog&id=${DEMO_CHATS.short}`);
  await app.openSignedIn(`/media/collection/${id}?kind=gallery`);
  await button(page, 'Delete').click();
  await inDialog(page, 'Delete').click();
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(portal.control.readConversation(DEMO_CHATS.short)).toBeDefined();

  await app.open(`/media/collection/${DEMO_COLLECTIONS.tracks}`);
  await expect(button(page, 'Night drive')).toBeVisible();
  await goBack(page);
  await expect(page.getByRole('heading', { name: 'Playlists' })).toBeVisible();
});

for (const [name, address, path, emptyText] of [
  ['library', '/media/library', '/api/images', 'No saved images yet.'],
  ['gallery', `/media/collection/${DEMO_COLLECTIONS.landscapes}?kind=gallery`, '/api/galleries/*', 'No items yet.'],
] as const) {
  test(`a ${name} that can't be read isn't called empty`, async ({ page, app, portal }) => {
    portal.control.addFault({ method: 'GET', path, status: 500 });
    await app.openSignedIn(address);
    await expect(page.getByRole('alert')).toBeVisible();
    await expect(page.getByText(emptyText)).toBeHidden();
  });
}
