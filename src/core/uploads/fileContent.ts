import { asText, isRecord } from '@/core/values/narrow';
import type { FileContent } from './types';

export function isFileContent(value: unknown): value is FileContent {
  return isRecord(value) && isRecord(value.metadata);
}

/** What tells one stored file from another, or null for a record without any id. */
export function fileContentAttachmentIdentity(record: Partial<FileContent>): string | null {
  return asText(record.file_id) || asText(record.image_id) || asText(record.metadata?.chat_attachment_id) || null;
}

/** The same for any record: one that another client has stored without an id goes by its file's name. */
export function fileContentName(record: FileContent): string {
  const { client_upload_id: ownId, source } = record.metadata;
  return fileContentAttachmentIdentity(record) ?? asText(ownId) ?? source ?? '';
}

/** A portal may give a text no id. One of ours keeps a second file of the same name from being taken for it. */
export function withOwnId(record: FileContent, id: string): FileContent {
  if (fileContentAttachmentIdentity(record)) return record;
  return { ...record, metadata: { ...record.metadata, client_upload_id: id } };
}
