import { defineFake } from '@/platform/fakes';
import type { CacheFiles, FileBytes } from './cacheFiles';

export const fakeCacheFiles = defineFake(() => ({
  areOnDisk: true,
  diskFull: false,
  /** By address: "file:///cache/folder/name". */
  contents: new Map<string, FileBytes>(),
  namesIn(folder: string): string[] {
    const prefix = addressOf(folder, '');
    return Array.from(this.contents.keys()).flatMap((uri) => (uri.startsWith(prefix) ? uri.slice(prefix.length) : []));
  },
}));

const addressOf = (folder: string, name: string) => `file:///cache/${folder}/${name}`;

export const cacheFiles: CacheFiles = {
  get areOnDisk() {
    return fakeCacheFiles.areOnDisk;
  },
  find: (folder, name) => (fakeCacheFiles.contents.has(addressOf(folder, name)) ? addressOf(folder, name) : undefined),
  write(folder, name, content) {
    cacheFiles.remove(folder, name);
    if (fakeCacheFiles.diskFull) throw new Error('No space left on device');
    fakeCacheFiles.contents.set(addressOf(folder, name), content);
    return addressOf(folder, name);
  },
  remove: (folder, name) => void fakeCacheFiles.contents.delete(addressOf(folder, name)),
  removeFolder(folder) {
    for (const name of fakeCacheFiles.namesIn(folder)) cacheFiles.remove(folder, name);
  },
  releaseMemory() {
    if (!fakeCacheFiles.areOnDisk) fakeCacheFiles.contents.clear();
  },
};
