import { heldFileAt } from './cacheFiles.web';
import type { FileSharing } from './fileSharing';

const DOWNLOAD_START_MS = 60_000;

export const fileSharing: FileSharing = {
  isAvailable: async () => true,

  async shareFile(uri, { downloadName } = {}) {
    const file = heldFileAt(uri);
    const content = file ?? (await (await fetch(uri)).blob());
    // The download gets an address of its own, so the caller may remove the cache file at once.
    const href = URL.createObjectURL(content);
    const ownName = file?.name ?? '';
    const extension = ownName.slice(ownName.lastIndexOf('.'));
    const name = downloadName || ownName;
    const download = name.endsWith(extension) ? name : name + extension;
    Object.assign(document.createElement('a'), { href, download }).click();
    setTimeout(() => URL.revokeObjectURL(href), DOWNLOAD_START_MS);
  },
};
