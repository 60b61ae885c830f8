import { expect, test } from 'vitest';
import { fakeCacheFiles } from '@/platform/files/cacheFiles.fake';
import { fakePickers } from '@/platform/pickers/pickers.fake';
import { signedInPortal } from '@/testing/signedInPortal';
import { uploadVideoFrameImage } from './uploadVideoFrameImage';

test('a photo without name and type is uploaded as a JPEG, and no file stays behind', async () => {
  const { control } = await signedInPortal();
  fakePickers.picks = [fakePickers.createFile('', 'pixels')];
  expect(await uploadVideoFrameImage()).toContain('/api/images/');
  expect(control.readRecords('images')).toEqual([{ type: 'image/jpeg', base64: btoa('pixels') }]);
  expect(fakeCacheFiles.contents.size).toBe(0);
});

test.each([
  ['frame-refused', 'The frame is too small'],
  ['frame-no-address', 'Image upload failed.'],
  ['unavailable', 'Service unavailable'],
] as const)('%s fails the upload, and no file stays behind', async (fault, message) => {
  (await signedInPortal()).control.switchOn(fault);
  fakePickers.picks = [fakePickers.createFile('a.png')];
  await expect(uploadVideoFrameImage()).rejects.toThrow(message);
  expect(fakeCacheFiles.contents.size).toBe(0);
});

test('a cancel is no failure, a refused permission is', async () => {
  expect(await uploadVideoFrameImage()).toBeUndefined();
  fakePickers.photoLibraryAllowed = false;
  await expect(uploadVideoFrameImage()).rejects.toThrow('Photo library permission is required.');
});
