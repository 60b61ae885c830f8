import { expect, test } from 'vitest';
import { deleteSession } from '@/api/session/tokenStore';
import { fakeCacheFiles } from '@/platform/files/cacheFiles.fake';
import { fakeFileSharing } from '@/platform/files/fileSharing.fake';
import { signedInPortal, signInAt } from '@/testing/signedInPortal';
import { exportUserData } from './exportUserData';

test('an export ends with its session: the next account gets no request, file or share sheet', async () => {
  const portal = await signedInPortal();
  portal.control.addFault({ path: '/api/storage?type=dialog', skip: 2, times: 1, delayMs: 300 });
  const run = exportUserData(() => {});
  await expect.poll(() => portal.control.requests({ path: '/api/storage?type=dialog' })).toHaveLength(3);

  await deleteSession();
  await signInAt(portal, 'zoe@example.org');
  portal.control.clearRequests();

  expect(await run).toBeNull();
  expect(portal.control.requests()).toEqual([]);
  expect(fakeCacheFiles.namesIn('exports')).toEqual([]);
  expect(fakeFileSharing.shared).toEqual([]);
});
