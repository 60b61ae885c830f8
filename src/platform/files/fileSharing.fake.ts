import { defineFake } from '@/platform/fakes';
import type { FileBytes } from './cacheFiles';
import { fakeCacheFiles } from './cacheFiles.fake';
import type { FileSharing, ShareFileOptions } from './fileSharing';

export const fakeFileSharing = defineFake(() => ({
  available: true,
  fails: false,
  /** Runs while the share sheet is open. */
  whileOpen: (): unknown => undefined,
  /** `content` is what the file held when the sheet closed. */
  shared: [] as (ShareFileOptions & { uri: string; content: FileBytes | undefined })[],
}));

export const fileSharing: FileSharing = {
  isAvailable: async () => fakeFileSharing.available,
  async shareFile(uri, options) {
    if (fakeFileSharing.fails) throw new Error('The share sheet could not be opened.');
    await fakeFileSharing.whileOpen();
    fakeFileSharing.shared.push({ ...options, uri, content: fakeCacheFiles.contents.get(uri) });
  },
};
