import { fileContentAttachmentIdentity } from '@/core/uploads/fileContent';
import type { FileContent } from '@/core/uploads/types';
import { asRecord, recordsIn, type UnknownRecord } from '@/core/values/narrow';

const INLINE_CONTENTS = ['image_content', 'audio_content', 'video_content', 'thumbnail', 'page_renders', 'markdown'];
const BULKY_METADATA = ['preview', 'markdown', 'attachment_index'];

/** @alias */
export const attachmentIdentity = fileContentAttachmentIdentity;

function without(record: UnknownRecord, fields: string[]): UnknownRecord {
  return Object.fromEntries(Object.entries(record).filter(([field]) => !fields.includes(field)));
}

/** The extracted text goes only when the server can find it again by an id. */
export function slimFileContentForDraft(record: Partial<FileContent>): FileContent {
  return {
    ...without(record, INLINE_CONTENTS),
    metadata: without(asRecord(record.metadata) ?? {}, BULKY_METADATA),
    ...(record.text && attachmentIdentity(record) ? { text: '' } : {}),
  };
}

/** Just enough to name the file and to find it again. */
export function toMinimalFileContent({ file_id, image_id, thumbnail_url, metadata }: FileContent): FileContent {
  return {
    text: '',
    ...(file_id && { file_id }),
    ...(image_id && { image_id }),
    ...(thumbnail_url && { thumbnail_url }),
    metadata: {
      source: metadata.source ?? 'attachment',
      filetype: metadata.filetype ?? '',
      filesize: metadata.filesize ?? 0,
      char_count: metadata.char_count ?? 0,
      word_count: metadata.word_count ?? 0,
      token_count: metadata.token_count ?? 0,
      ...(metadata.chat_attachment_id && { chat_attachment_id: metadata.chat_attachment_id }),
    },
  };
}

/** The file records of a stored payload, each with the metadata record that readers count on. */
export function fileContentsFromDraftPayload(payload: unknown): FileContent[] {
  return recordsIn(asRecord(payload)?.file_contents).map((record) => ({
    ...record,
    metadata: asRecord(record.metadata) ?? {},
  }));
}
