// What somebody else can find or start in this browser: copies of chats, and files of the portal that hold scripts.
import { demoItemId } from '../portal/media/seedMedia.ts';
import { DEMO_CHATS } from '../portal/seed/ids.ts';
import { expect, test } from './support/fixtures.ts';

const SVG = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><script>alert(1)</script></svg>';

test("the browser's cache holds no chat, though the portal allows it", async ({ page, app, portal }) => {
  const path = `/api/storage?type=dialog&id=${DEMO_CHATS.short}`;
  const body = { id: DEMO_CHATS.short, title: 'Private', messages: [{ role: 'assistant', content: 'A secret' }] };
  portal.control.addFault({ path, body, headers: { 'Cache-Control': 'max-age=600' } });
  await app.openSignedIn(`/conversations/${DEMO_CHATS.short}`);
  await expect(page.getByText('A secret')).toBeVisible();

  const isCached = await page.evaluate(
    (address) =>
      fetch(address, { cache: 'only-if-cached', mode: 'same-origin' })
        .then(({ ok }) => ok)
        .catch(() => false),
    path,
  );
  expect(isCached).toBe(false);
});

test("a picture in SVG is shown, but not under the app's origin", async ({ page, app, portal }) => {
  const id = demoItemId('image', 1);
  portal.control.addFault({ path: `/api/images/${id}`, body: SVG, headers: { 'Content-Type': 'image/svg+xml' } });
  await app.openSignedIn(`/media/${id}?type=image`);
  const picture = page.locator('img[src^="data:image/svg+xml"]').first();
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(9);
});

test('a web page among the files runs no script, though it has the origin of the app', async ({ page, app }) => {
  await app.open();
  const opening = page.waitForEvent('popup');
  await page.evaluate(() => {
    const file = new Blob(['<script>document.title = "It ran"</script><p>Shown</p>'], { type: 'text/html' });
    window.open(URL.createObjectURL(file));
  });
  const tab = await opening;
  await expect(tab.getByText('Shown')).toBeVisible();
  expect(await tab.title()).toBe('');
});
