import { expect, test, vi } from 'vitest';
import { fakePickers } from '@/platform/pickers/pickers.fake';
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
