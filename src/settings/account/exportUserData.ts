import { apiRequest } from '@/api/client/apiRequest';
import { sessionSignal } from '@/api/session/sessionSignal';
import { buildExportFileName, buildExportFileText } from '@/core/data-export/exportFile';
import { type ExportGetter, type ExportProgress, runDataExport } from '@/core/data-export/runDataExport';
import { cacheFiles } from '@/platform/files/cacheFiles';
import { EXPORT_FOLDER } from '@/platform/files/exportFolder';
import { fileSharing } from '@/platform/files/fileSharing';

const MIME_TYPE = 'application/json';

export type ExportResult = { fileName: string; missingCount: number };

/** Writes the export and hands it to the user. It outlives its screen but not its session, and then returns null. */
export async function exportUserData(onProgress: (progress: ExportProgress) => void): Promise<ExportResult | null> {
  const sessionEnded = sessionSignal();
  let missingCount = 0;

  // Past the cache and the conversation wrappers, which would keep every document and change what they read.
  const get: ExportGetter = async (path, headers) => {
    if (sessionEnded.aborted) return undefined;
    let answer: unknown;
    try {
      answer = await apiRequest(path, { method: 'GET', headers, signal: sessionEnded });
      return answer;
    } finally {
      if (!answer) missingCount += 1;
    }
  };

  const file = await runDataExport(get, onProgress);
  const canShare = await fileSharing.isAvailable();
  if (sessionEnded.aborted) return null;

  const fileName = buildExportFileName();
  const uri = cacheFiles.write(EXPORT_FOLDER, fileName, buildExportFileText(file), MIME_TYPE);
  try {
    if (canShare) await fileSharing.shareFile(uri, { mimeType: MIME_TYPE, UTI: 'public.json' });
  } finally {
    // In a browser the file is a download and is kept nowhere.
    if (!cacheFiles.areOnDisk) cacheFiles.remove(EXPORT_FOLDER, fileName);
  }
  return { fileName, missingCount };
}
