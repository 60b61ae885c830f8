import { defineFake } from '@/platform/fakes';
import { fakeCacheFiles } from '@/platform/files/cacheFiles.fake';
import type { PickedFile, Pickers } from './pickers';

export const fakePickers = defineFake(() => ({
  cameraAllowed: true,
  photoLibraryAllowed: true,
  fails: false,
  /** What the person picks in any of the pickers. Nothing is a cancel. */
  picks: [] as PickedFile[],
  /** The bytes behind each address. A file that is not here can't be read. */
  contents: new Map<string, string>(),
  /** Puts a readable file on the device. */
  createFile(name: string, content = name, mimeType?: string): PickedFile {
    const uri = `file:///picked/${this.contents.size}`;
    this.contents.set(uri, content);
    return { uri, name, mimeType, size: new Blob([content]).size };
  },
}));

async function pick(limit = Infinity): Promise<PickedFile[]> {
  if (fakePickers.fails) throw new Error('The picker could not be opened.');
  return fakePickers.picks.slice(0, limit);
}

export const pickers: Pickers = {
  requestCameraPermission: async () => fakePickers.cameraAllowed,
  requestPhotoLibraryPermission: async () => fakePickers.photoLibraryAllowed,
  takePhoto: () => pick(1),
  pickPhotos: () => pick(),
  async pickPhotoData() {
    const [photo] = await pick(1);
    return (
      photo && { name: photo.name, mimeType: photo.mimeType, base64: btoa(fakePickers.contents.get(photo.uri) ?? '') }
    );
  },
  pickDocuments: () => pick(),
  async appendToForm(form, field, { uri, name, type }) {
    const content = fakePickers.contents.get(uri) ?? fakeCacheFiles.contents.get(uri);
    if (content === undefined) throw new Error('The file could not be read.');
    form.append(field, new File([content], name, { type }));
  },
};
