/** A label is the name of a file that was still uploading when its draft was stored. */
import type { FileContent } from '@/core/uploads/types';
import { asText } from '@/core/values/narrow';

/** The name as the server stores it. */
export function normalizeDraftUploadFilename(name: string): string {
  const start = Math.max(name.lastIndexOf('/'), name.lastIndexOf('\\')) + 1;
  return name.slice(start).replace(/[^\w.-]/g, '_');
}

export function pendingUploadLabelMatchesFileContent(label: string, record: Partial<FileContent>): boolean {
  const source = asText(record.metadata?.source);
  return source ? normalizeDraftUploadFilename(label) === normalizeDraftUploadFilename(source) : false;
}

/** The labels whose file has not arrived. */
export function reconcilePendingUploadLabels(labels: string[], records: FileContent[]): string[] {
  if (labels.length === 0 || records.length === 0) return labels;
  return labels.filter((label) => !records.some((record) => pendingUploadLabelMatchesFileContent(label, record)));
}
