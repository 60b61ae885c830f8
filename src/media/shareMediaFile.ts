import type { MediaFileKind } from '@/core/media/files/mediaFileNames';
import { withEllipsis } from '@/core/media/withEllipsis';
import { fileSharing } from '@/platform/files/fileSharing';
import { obtainMediaFile } from './mediaFileCache';

/** In any script, a name of this length fits into the 255 bytes that a file's may have. */
const MAX_NAME_LENGTH = 80;

/** Hands the file to the user. Returns false on a device that has no share sheet. */
export async function shareMediaFile(
  kind: MediaFileKind,
  id: string,
  path: string,
  { title = '', dialogTitle }: { title?: string; dialogTitle?: string },
): Promise<boolean> {
  const { uri, mimeType } = await obtainMediaFile(kind, id, path);
  if (!(await fileSharing.isAvailable())) return false;
  const downloadName = withEllipsis(title, MAX_NAME_LENGTH);
  await fileSharing.shareFile(uri, { mimeType: mimeType ?? undefined, dialogTitle, downloadName });
  return true;
}
