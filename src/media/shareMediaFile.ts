import type { MediaFileKind } from '@/core/media/files/mediaFileNames';
import { fileSharing } from '@/platform/files/fileSharing';
import { obtainMediaFile } from './mediaFileCache';

/** Hands the file to the user. Returns false on a device that has no share sheet. */
export async function shareMediaFile(
  kind: MediaFileKind,
  id: string,
  path: string,
  dialogTitle?: string,
): Promise<boolean> {
  const { uri, mimeType } = await obtainMediaFile(kind, id, path);
  if (!(await fileSharing.isAvailable())) return false;
  await fileSharing.shareFile(uri, { mimeType: mimeType ?? undefined, dialogTitle });
  return true;
}
