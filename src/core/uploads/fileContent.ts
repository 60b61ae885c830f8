import { asText, isRecord } from '@/core/values/narrow';
import type { FileContent } from './types';

export function isFileContent(value: unknown): value is FileContent {
  return isRecord(value) && isRecord(value.metadata);
}

/** What tells one stored file from another, or null for a record without any id. */
export function fileContentAttachmentIdentity(record: Partial<FileContent>): string | null {
  return asText(record.file_id) || asText(record.image_id) || asText(record.metadata?.chat_attachment_id) || null;
}

/** The same for any record: one without an id goes by its file's name. */
export function fileContentName(record: FileContent): string {
  return fileContentAttachmentIdentity(record) ?? record.metadata.source ?? '';
}
