import * as DocumentPicker from 'expo-document-picker';
import { File } from 'expo-file-system';
import * as ImagePicker from 'expo-image-picker';
import { Platform } from 'react-native';
import { cacheFiles } from '@/platform/files/cacheFiles';

export interface PickedFile {
  /** Where the bytes are. Only `appendToForm` knows how to read them. */
  uri: string;
  /** A photo may have none. */
  name?: string;
  mimeType?: string;
  /** In bytes. */
  size?: number;
}

export type PhotoData = Pick<PickedFile, 'name' | 'mimeType'> & { base64?: string };

/** A picker that is cancelled returns an empty list; one that fails rejects. */
export interface Pickers {
  requestCameraPermission(): Promise<boolean>;
  requestPhotoLibraryPermission(): Promise<boolean>;
  /** One image at most. Pass a `quality` below 1: at 1, Android hands over the original. */
  takePhoto(options: { quality: number }): Promise<PickedFile[]>;
  pickPhotos(options: { quality: number }): Promise<PickedFile[]>;
  /** One image with its bytes, or nothing after a cancel. */
  pickPhotoData(options: { quality: number }): Promise<PhotoData | undefined>;
  /** Several files of any type. */
  pickDocuments(): Promise<PickedFile[]>;
  /** Adds a picked file, or one of `cacheFiles`, to a form in the shape that `streamingFetch` can send here. */
  appendToForm(form: FormData, field: string, file: { uri: string; name: string; type: string }): Promise<void>;
}

/** The picker tells the name and type of the original, also where it hands over a JPEG made from it. */
function asJpeg<Photo extends Pick<PickedFile, 'name' | 'mimeType'>>(photo: Photo): Photo {
  return { ...photo, name: photo.name?.replace(/(\.\w+)?$/, '.jpg'), mimeType: 'image/jpeg' };
}

function toPickedImages({ assets }: ImagePicker.ImagePickerResult): PickedFile[] {
  return (assets ?? []).map(({ uri, fileName, mimeType, fileSize }) => {
    const image = { uri, name: fileName ?? undefined, mimeType: mimeType ?? undefined, size: fileSize };
    // To lower the quality, Android makes a JPEG of everything but a PNG.
    return Platform.OS === 'android' && mimeType !== 'image/png' ? asJpeg(image) : image;
  });
}

/*
 * The pickers copy what is picked into folders of their own and leave it there, until the phone is full. An upload ends
 * with the app, so at the next start nobody needs the copies any more.
 */
for (const folder of ['ImagePicker', 'DocumentPicker']) cacheFiles.removeFolder(folder);

export const pickers: Pickers = {
  requestCameraPermission: async () => (await ImagePicker.requestCameraPermissionsAsync()).granted,
  requestPhotoLibraryPermission: async () => (await ImagePicker.requestMediaLibraryPermissionsAsync()).granted,

  takePhoto: async ({ quality }) =>
    toPickedImages(await ImagePicker.launchCameraAsync({ mediaTypes: ['images'], quality })),

  pickPhotos: async ({ quality }) =>
    toPickedImages(
      await ImagePicker.launchImageLibraryAsync({
        mediaTypes: ['images'],
        allowsMultipleSelection: true,
        // A browser's dialog can't be given a limit, so there all that were picked are taken.
        selectionLimit: 10,
        quality,
        // An iPhone would hand over its photos as HEIC, whatever the quality, and few models read that.
        preferredAssetRepresentationMode: ImagePicker.UIImagePickerPreferredAssetRepresentationMode.Compatible,
      }),
    ),

  async pickPhotoData({ quality }) {
    const { assets } = await ImagePicker.launchImageLibraryAsync({ mediaTypes: ['images'], quality, base64: true });
    const photo = assets?.[0];
    // The bytes are those of a JPEG, whatever was picked.
    return photo && { ...asJpeg({ name: photo.fileName ?? undefined }), base64: photo.base64 ?? undefined };
  },

  async pickDocuments() {
    const { assets } = await DocumentPicker.getDocumentAsync({
      type: '*/*',
      multiple: true,
      // Android copies on the main thread: the app would freeze until a file in the cloud has been downloaded. So the
      // upload reads the original there, which the app may do for as long as it runs.
      copyToCacheDirectory: Platform.OS !== 'android',
    });
    return (assets ?? []).map(({ uri, name, mimeType, size }) => ({ uri, name, mimeType, size }));
  },

  async appendToForm(form, field, { uri, name, type }) {
    // `expo/fetch` refuses React Native's `{ uri }` parts: it asks a part for `bytes()`, `name` and `type`.
    // The `File` itself would do, but under the name of the picker's copy in the cache.
    const part = { name, type, bytes: () => new File(uri).bytes() };
    form.append(field, part as unknown as Blob);
  },
};
