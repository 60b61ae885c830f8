import * as Sharing from 'expo-sharing';

export interface ShareFileOptions {
  mimeType?: string;
  dialogTitle?: string;
  /** The type identifier that iOS goes by, such as "public.json". */
  UTI?: string;
  /** The name of a browser's download, where it differs from the cache file's. The extension may be left out. */
  downloadName?: string;
}

/** Hands a file of `cacheFiles` to the user: the share sheet on a device, a download in a browser. */
export interface FileSharing {
  isAvailable(): Promise<boolean>;
  /** Also resolves when the user closes the sheet without sharing. */
  shareFile(uri: string, options?: ShareFileOptions): Promise<void>;
}

export const fileSharing: FileSharing = {
  isAvailable: () => Sharing.isAvailableAsync(),
  shareFile: (uri, { mimeType, dialogTitle, UTI } = {}) => Sharing.shareAsync(uri, { mimeType, dialogTitle, UTI }),
};
