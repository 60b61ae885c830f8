import { expect, test, vi } from 'vitest';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { fakePickers } from '@/platform/pickers/pickers.fake';
import { fakeStreamingFetch } from '@/platform/streamingFetch/streamingFetch.fake';
import { signedInPortal } from '@/testing/signedInPortal';
import { createUploadsController } from './createUploadsController';

const picked = (filename: string) => ({ filename, uri: fakePickers.createFile(filename).uri });

async function setUp() {
  const { control } = await signedInPortal({ seed: 'empty', pace: 'fast' });
  const errors: string[] = [];
  const { actions: uploads } = createUploadsController({ onUploadError: (message) => errors.push(message) });
  const states = () => uploads.getAttachments().map(({ status, error }) => error ?? status);
  const settled = (expected: string[]) => vi.waitFor(() => expect(states()).toEqual(expected), 4000);
  return { control, uploads, errors, states, settled };
}

test('files that cannot be sent are refused at once, and the others go on', async () => {
  const { control, uploads, errors, states, settled } = await setUp();
  uploads.addFiles([picked('a.txt'), { ...picked('big.mov'), size: 52_428_801 }, { filename: 'lost.txt' }]);
  const refusals = ['File is too large. Maximum size is 50MB.', 'Missing file location'];

  expect(states()).toEqual(['uploading', ...refusals]);
  await settled(['ready', ...refusals]);
  expect(control.requests({ path: '/api/upload-stream' })).toHaveLength(1);
  expect(errors).toEqual([]);
  expect(uploads.buildSendPayload()).toMatchObject({
    files: [{ filename: 'a.txt' }],
    fileContents: [{ metadata: { source: 'a.txt' } }],
  });
});

test('a cut upload is retried under its id, once for a double tap', async () => {
  const { control, uploads, errors, settled } = await setUp();
  control.switchOn('upload-cut');
  uploads.addFiles([picked('a.txt')]);
  await settled(['Upload did not complete']);

  const id = uploads.getAttachments()[0]?.id ?? '';
  uploads.retry(id);
  uploads.retry(id);
  expect(uploads.getAttachments()).toMatchObject([{ id, progress: 0, phase: 'uploading' }]);
  await settled(['ready']);
  expect(control.requests({ path: '/api/upload-stream' })).toHaveLength(2);
  expect(errors).toEqual(['Upload did not complete']);
});

test("an upload that ends after its chat was left stays out of the next chat's list", async () => {
  const { control, uploads, errors, states } = await setUp();
  control.switchOn('upload-error');
  uploads.addFiles([picked('a.txt')]);
  uploads.restoreFromFileContents([{ metadata: { source: 'stored.pdf' } }]);

  await vi.waitFor(() => expect(errors).toHaveLength(1), 4000);
  expect(states()).toEqual(['ready']);
});

test('files whose requests ended while the app was away are sent again when it is back, but no removed one', async () => {
  const { control, uploads, states, settled } = await setUp();
  const { respond } = fakeStreamingFetch;
  const lost: ((error: Error) => void)[] = [];
  fakeStreamingFetch.respond = () => new Promise((_resolve, reject) => lost.push(reject));
  uploads.addFiles([picked('a.txt'), picked('removed.txt')]);
  await vi.waitFor(() => expect(lost).toHaveLength(2));

  uploads.remove(uploads.getAttachments()[1]!.id);
  fakeAppState.change('background');
  for (const lose of lost) lose(new Error('fetch failed: The network connection was lost.'));
  fakeStreamingFetch.respond = respond;
  await new Promise((resolve) => setTimeout(resolve, 20));
  const sent = () => control.requests({ path: '/api/upload-stream' }).length;
  expect([states(), sent()]).toEqual([['uploading'], 0]);

  fakeAppState.change('active');
  await settled(['ready']);
  expect(sent()).toBe(1);
});
