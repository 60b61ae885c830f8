/** The files of a draft that was stored while some of them were still uploading. */
import { fileContentsFromDraftPayload } from '@/core/drafts/draftFiles';
import { DRAFT_PAYLOAD_VERSION, filledFields } from '@/core/drafts/draftPayload';
import { fileContentAttachmentIdentity as identityOf } from '@/core/uploads/fileContent';
import type { FileContent } from '@/core/uploads/types';
import { isNonEmptyList, nonBlankText } from '@/core/values/narrow';
import type { StoredDraft } from '@/library/drafts/compose/fromDraftPayload';
import { uniqueBy } from '@/library/values/uniqueBy';
import { pendingUploadLabelMatchesFileContent } from './pendingUploadLabels';

type MaybeDraft = StoredDraft | null | undefined;
type Records = readonly FileContent[];

/** Either an id or a text is enough. */
export function fileContentIsSendReady(record: Partial<FileContent>): boolean {
  return identityOf(record) !== null || nonBlankText(record.text) !== undefined;
}

/** Adds the uploads that finished after the payload was stored, and takes their names off its pending list. */
export function augmentDraftPayloadWithQueuedAttachments(payload: MaybeDraft, queued: Records = []): MaybeDraft {
  if (queued.length === 0) return payload;
  const files = fileContentsFromDraftPayload(payload);
  for (const record of queued) {
    const identity = identityOf(record);
    if (identity === null || !files.some((file) => identityOf(file) === identity)) files.push(record);
  }

  const { segments, mentions, pasted_content_chips, launcher, pending_uploads } = payload ?? {};
  const stillPending = pending_uploads?.filter(
    ({ file_name }) => !files.some((file) => pendingUploadLabelMatchesFileContent(file_name, file)),
  );
  return {
    prompt_text: payload?.prompt_text ?? '',
    updated_at: payload?.updated_at ?? new Date().toISOString(),
    version: payload?.version ?? DRAFT_PAYLOAD_VERSION,
    ...filledFields({
      segments,
      mentions,
      pasted_content_chips,
      launcher,
      file_contents: files,
      pending_uploads: stillPending,
    }),
  };
}

function duplicateKey(record: FileContent): string {
  const { source, filetype, filesize } = record.metadata;
  return identityOf(record) ?? `${source ?? ''}:${filetype ?? ''}:${filesize ?? 0}`;
}

/** Only a record without an id needs a match, so the name decides. Without that, the position does. */
function matchDraftFileContent(record: FileContent, position: number, draftRecords: Records): FileContent | undefined {
  const name = nonBlankText(record.metadata.source);
  return draftRecords.find(({ metadata }) => name !== undefined && metadata.source === name) ?? draftRecords[position];
}

/** The composer's records, each completed from the stored draft where it can't be sent as it is. */
export function resolveSendReadyFileContents(composerRecords: Records, payload: MaybeDraft, queued?: Records): Records {
  const merged = augmentDraftPayloadWithQueuedAttachments(payload, queued);
  const draftRecords = uniqueBy(fileContentsFromDraftPayload(merged), duplicateKey);
  if (composerRecords.length === 0) return draftRecords;

  return composerRecords.map((record, position) => {
    if (fileContentIsSendReady(record)) return record;
    const stored = matchDraftFileContent(record, position, draftRecords);
    if (!stored || !fileContentIsSendReady(stored)) return record;
    return { ...stored, ...record, metadata: { ...stored.metadata, ...record.metadata } };
  });
}

export function draftAttachmentsReadyForSend(composerRecords: Records, payload: MaybeDraft, queued?: Records): boolean {
  const records = resolveSendReadyFileContents(composerRecords, payload, queued);
  return records.length > 0 ? records.every(fileContentIsSendReady) : !isNonEmptyList(payload?.pending_uploads);
}
