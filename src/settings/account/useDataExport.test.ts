import { expect, test } from 'vitest';
import { deleteSession } from '@/api/session/tokenStore';
import { fakeCacheFiles } from '@/platform/files/cacheFiles.fake';
import { fakeFileSharing } from '@/platform/files/fileSharing.fake';
import { signedInPortal, signInAt } from '@/testing/signedInPortal';
import { startDataExport, useDataExport } from './useDataExport';

test('an export ends with its session: the next account gets no request, file or share sheet', async () => {
  const portal = await signedInPortal();
  portal.control.addFault({ path: '/api/storage?type=dialog', skip: 2, times: 1, delayMs: 60_000 });
  const run = startDataExport();
  await expect.poll(() => portal.control.requests({ path: '/api/storage?type=dialog' })).toHaveLength(3);

  await deleteSession();
  await signInAt(portal, 'zoe@example.org');
  portal.control.clearRequests();

  await run;
  expect(useDataExport.getState().run.status).toBe('idle');
  expect(portal.control.requests()).toEqual([]);
  expect(fakeCacheFiles.namesIn('exports')).toEqual([]);
  expect(fakeFileSharing.shared).toEqual([]);
});

test('a screen that is opened again still shows how the export ended, and no second one starts beside it', async () => {
  const { control } = await signedInPortal();
  const index = { path: '/api/storage?type=index' };
  control.switchOn('export-one-500');
  await Promise.all([startDataExport(), startDataExport()]);
  expect(control.requests(index)).toHaveLength(1);
  expect(useDataExport.getState().run).toMatchObject({ status: 'done', missingCount: 1 });
});
