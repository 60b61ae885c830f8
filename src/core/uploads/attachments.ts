/** Operations on the composer's attachments. One that changes nothing returns the same list. */
import type { MessageFileEntry } from '@/core/messages/types';
import { insertInOrder } from '@/core/values/insertInOrder';
import { asText, finiteNumber } from '@/core/values/narrow';
import { fileContentName } from './fileContent';
import type { ComposerAttachment, ComposerFileMetadata, FileContent, UploadEvent } from './types';

type Attachments = ComposerAttachment[];

const NO_PERCENTAGE = -1;

export function createComposerAttachment(id: string, metadata: ComposerFileMetadata): ComposerAttachment {
  return { id, metadata, status: 'uploading', progress: 0 };
}

function completed({ id, metadata }: ComposerAttachment, fileContent: FileContent): ComposerAttachment {
  return { id, metadata, status: 'ready', progress: 100, phase: 'complete', fileContent };
}

export function createRestoredAttachment(id: string, record: FileContent): ComposerAttachment {
  const filename = asText(record.metadata.source) || asText(record.file_id) || 'attachment';
  return completed(createComposerAttachment(id, { filename }), record);
}

/** The ready files become those of `records`; a listed one keeps its entry. The others stay where `picked` has them. */
export function withReadyFiles(
  list: Attachments,
  records: FileContent[],
  { createId, picked }: { createId: () => string; picked: string[] },
): Attachments {
  const entryOf = (record: FileContent) =>
    list.find(({ fileContent }) => fileContent && fileContentName(fileContent) === fileContentName(record));
  const ready = records.map((record) => entryOf(record) ?? createRestoredAttachment(createId(), record));
  const unfinished = list.filter(({ status }) => status !== 'ready');
  return insertInOrder(ready, unfinished, ({ id, fileContent }) =>
    picked.lastIndexOf(fileContent ? fileContentName(fileContent) : id),
  );
}

function replace(
  list: Attachments,
  id: string,
  change: (attachment: ComposerAttachment) => ComposerAttachment | undefined,
): Attachments {
  const found = list.find((attachment) => attachment.id === id);
  const changed = found && change(found);
  return changed ? list.map((attachment) => (attachment === found ? changed : attachment)) : list;
}

/** An event never ends an upload: only the stream's last one counts, and that is known when the stream has ended. */
export function applyUploadProgress(list: Attachments, id: string, { phase, progress }: UploadEvent): Attachments {
  if (phase === 'complete' || phase === 'error') return list;
  const reported = finiteNumber(progress);
  const percent = reported === undefined ? NO_PERCENTAGE : Math.min(100, Math.max(0, Math.round(reported)));
  return replace(list, id, (attachment) =>
    attachment.status === 'uploading' ? { ...attachment, progress: percent, phase } : undefined,
  );
}

export function completeAttachmentUpload(list: Attachments, id: string, fileContent: FileContent): Attachments {
  return replace(list, id, (attachment) => completed(attachment, fileContent));
}

export function failAttachmentUpload(list: Attachments, id: string, error: string): Attachments {
  return replace(list, id, (attachment) => ({ ...attachment, status: 'error', phase: 'error', error }));
}

export function resetAttachmentForRetry(list: Attachments, id: string): Attachments {
  return replace(list, id, ({ status, metadata }) =>
    status === 'error' ? { ...createComposerAttachment(id, metadata), phase: 'uploading' } : undefined,
  );
}

export function removeAttachment(list: Attachments, id: string): Attachments {
  const rest = list.filter((attachment) => attachment.id !== id);
  return rest.length === list.length ? list : rest;
}

export function hasSendBlockingAttachments(list: Attachments): boolean {
  return list.some(({ status }) => status !== 'ready');
}

export function uploadingFileNames(list: Attachments): string[] {
  return list.flatMap(({ status, metadata }) => (status === 'uploading' && metadata.filename) || []);
}

export function readyFileContents(list: Attachments): FileContent[] {
  return list.flatMap(({ status, fileContent }) => (status === 'ready' && fileContent) || []);
}

function toMessageFile(
  { file_id, image_id, thumbnail_url, metadata }: FileContent,
  pickedName: string,
): MessageFileEntry {
  return {
    filename: metadata.source || pickedName,
    token_count: metadata.token_count ?? 0,
    timestamp: new Date().toISOString(),
    // The extracted text travels in the message's file contents.
    full_text_representation: '',
    ...(file_id && { file_id }),
    ...(image_id && { image_id }),
    ...(thumbnail_url && { thumbnail_url }),
    ...(metadata.processing_mode && { processing_mode: metadata.processing_mode }),
  };
}

export function buildMessageFilesFromAttachments(list: Attachments): MessageFileEntry[] | undefined {
  const files = list.flatMap(({ status, fileContent, metadata }) =>
    status === 'ready' && fileContent ? toMessageFile(fileContent, metadata.filename) : [],
  );
  return files.length > 0 ? files : undefined;
}
