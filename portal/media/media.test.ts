import { expect, test, vi } from 'vitest';
import { openPortal } from '../testing/openPortal.ts';
import { DEMO_COLLECTIONS, demoItemId } from './seedMedia.ts';

const imageRun = (prompt: string) => ({
  prompt,
  userPrompt: prompt,
  provider: 'openai',
  numImages: 2,
  privacyMode: 'privacy-first',
});

test('a run fails on the word "error"; its retry completes, and the pictures stand first in the library', async () => {
  const { ask, send } = await openPortal();
  async function runToEnd(status: string) {
    const { id } = (await ask('POST', '/api/image-runs', imageRun('An error in the hills'))).body.run;
    return vi.waitFor(async () => {
      const { run } = (await ask('GET', `/api/image-runs/${id}`)).body;
      expect(run.status).toBe(status);
      return run;
    }, 8000);
  }
  await runToEnd('failed');
  const { imageIds } = await runToEnd('completed');
  const { images } = (await ask('GET', '/api/images?page=1&limit=2')).body;
  expect(images.map(({ image_id }: { image_id: string }) => image_id).sort()).toEqual(imageIds.toSorted());
  expect((await (await send('GET', `/api/images/${imageIds[0]}`)).text()).slice(1, 4)).toBe('PNG');
}, 20_000);

test('a fourth active run and a body in the wrong key style are refused', async () => {
  const { ask } = await openPortal({ seed: 'empty' });
  const start = async (body: object) => (await ask('POST', '/api/image-runs', body)).status;
  expect(await start({ ...imageRun('slow'), user_prompt: 'slow' })).toBe(400);
  const statuses = await Promise.all([1, 2, 3, 4].map(() => start(imageRun('slow'))));
  expect(statuses.sort((a, b) => a - b)).toEqual([201, 201, 201, 429]);
});

test.each([
  ['bytes=4-7', 206, 'ftyp'],
  ['bytes=99999999-', 416, ''],
])('a video answers the range %s with %i', async (Range, status, text) => {
  const { url, tokens } = await openPortal();
  const headers = { Range, Authorization: `Bearer ${tokens.access_token}` };
  const response = await fetch(`${url}/api/video/${demoItemId('video', 1)}/stream`, { headers });
  expect([response.status, await response.text()]).toEqual([status, text]);
});

test('only a shared picture is served without a token, and deleting it ends its link and its gallery entry', async () => {
  const { url, ask } = await openPortal();
  const id = demoItemId('image', 3);
  expect((await fetch(`${url}/api/images/${id}`)).status).toBe(401);
  const { share } = (await ask('POST', '/api/media-shares', { media_type: 'image', media_id: id, title: '<Hills>' }))
    .body;
  expect(await (await fetch(`${url}/p/${share.short_id}`)).text()).toContain('<h1>&#60;Hills&#62;</h1><img');

  await ask('DELETE', `/api/images/${id}`);
  expect((await fetch(`${url}/p/${share.short_id}`)).status).toBe(404);
  const gallery = `/api/galleries/${DEMO_COLLECTIONS.landscapes}`;
  expect((await ask('PUT', `${gallery}/reorder`, { item_ids: ['entry-5', 'entry-4', 'entry-3'] })).status).toBe(400);
  expect((await ask('PUT', `${gallery}/reorder`, { item_ids: ['entry-5', 'entry-4'] })).status).toBe(204);
});
