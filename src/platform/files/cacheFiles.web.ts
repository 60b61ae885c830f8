import type { CacheFiles } from './cacheFiles';
import { safeFileUrl, safeFileType } from './safeFileUrl';

const held = new Set<{ folder: string; file: File; uri: string }>();

function removeWhere(matches: (folder: string, name: string) => boolean): void {
  for (const entry of held) {
    if (!matches(entry.folder, entry.file.name)) continue;
    URL.revokeObjectURL(entry.uri);
    held.delete(entry);
  }
}

/** The file behind an address that `cacheFiles` has returned. */
export function heldFileAt(uri: string): File | undefined {
  return Array.from(held).find((entry) => entry.uri === uri)?.file;
}

export const cacheFiles: CacheFiles = {
  areOnDisk: false,

  find: (folder, name) => Array.from(held).find((entry) => entry.folder === folder && entry.file.name === name)?.uri,

  write(folder, name, content, mimeType) {
    cacheFiles.remove(folder, name);
    const file = new File([content], name, { type: safeFileType(mimeType) });
    const uri = safeFileUrl(file, content);
    held.add({ folder, file, uri });
    return uri;
  },

  remove: (folder, name) => removeWhere((itsFolder, itsName) => itsFolder === folder && itsName === name),
  removeFolder: (folder) => removeWhere((itsFolder) => itsFolder === folder),
  releaseMemory: () => removeWhere(() => true),
};
