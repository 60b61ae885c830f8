import { Directory, File, Paths } from 'expo-file-system';

export type FileBytes = Uint8Array<ArrayBuffer> | string;

/** Files in named folders of the cache directory. Every call is synchronous, so no lookup sees a half-written file. */
export interface CacheFiles {
  /** False in a browser, where the files are held in memory. */
  readonly areOnDisk: boolean;
  /** The file's address, if it exists. A failing file system counts as no file. */
  find(folder: string, name: string): string | undefined;
  /** Creates the folder, replaces the file and returns its address. A write that throws leaves no file behind. */
  write(folder: string, name: string, content: FileBytes, mimeType?: string): string;
  /** Never throws. */
  remove(folder: string, name: string): void;
  /** Never throws. */
  removeFolder(folder: string): void;
  /** Drops the files that are held in memory. A device keeps its files. */
  releaseMemory(): void;
}

function removeQuietly(locate: () => File | Directory): void {
  try {
    const entry = locate();
    if (entry.exists) entry.delete();
  } catch {
    // The system empties the cache directory by itself sooner or later.
  }
}

export const cacheFiles: CacheFiles = {
  areOnDisk: true,

  find(folder, name) {
    try {
      const file = new File(Paths.cache, folder, name);
      return file.exists ? file.uri : undefined;
    } catch {
      return undefined;
    }
  },

  write(folder, name, content) {
    try {
      const directory = new Directory(Paths.cache, folder);
      if (!directory.exists) directory.create({ intermediates: true });
      const file = new File(directory, name);
      if (!file.exists) file.create();
      file.writeSync(content);
      return file.uri;
    } catch (error) {
      // Every lookup would take a cut file for a whole one.
      cacheFiles.remove(folder, name);
      throw error;
    }
  },

  remove: (folder, name) => removeQuietly(() => new File(Paths.cache, folder, name)),
  removeFolder: (folder) => removeQuietly(() => new Directory(Paths.cache, folder)),
  releaseMemory() {},
};
