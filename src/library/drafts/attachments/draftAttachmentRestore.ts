import { fileContentsFromDraftPayload } from '@/core/drafts/draftFiles';
import type { FileContent } from '@/core/uploads/types';
import { asText } from '@/core/values/narrow';
import {
  pendingUploadLabelsFromDraftPayload,
  placeholderFilesFromDraftAttachments,
  placeholderFilesFromPendingUploadLabels,
  type PlaceholderFile,
  type StoredDraft,
} from '@/library/drafts/compose/fromDraftPayload';
import { reconcilePendingUploadLabels } from './pendingUploadLabels';

type DraftAttachmentRestore = {
  fileContents: FileContent[];
  /** The unfinished uploads that no stored record accounts for. */
  pendingLabels: string[];
  completedFiles: PlaceholderFile[];
  pendingFiles: PlaceholderFile[];
  restoredFiles: PlaceholderFile[];
};

/** Changes whenever a draft's files or unfinished uploads do, and with nothing else. */
export function draftAttachmentFingerprint(payload: StoredDraft | null | undefined): string {
  if (!payload) return '';
  const files = fileContentsFromDraftPayload(payload).map(
    ({ file_id, metadata }) => asText(file_id) || (asText(metadata.file_id) ?? metadata.source ?? ''),
  );
  return `${files.join('|')}::${pendingUploadLabelsFromDraftPayload(payload).join('|')}`;
}

export function draftPendingOpenRefreshLatchKey(
  conversationId: string,
  payload: StoredDraft | null | undefined,
): string {
  return `${conversationId}:${draftAttachmentFingerprint(payload)}`;
}

/** Turns a draft's attachments back into entries of a composer's attachment list. */
export function buildDraftAttachmentRestore(payload: StoredDraft): DraftAttachmentRestore {
  const fileContents = fileContentsFromDraftPayload(payload);
  const pendingLabels = reconcilePendingUploadLabels(pendingUploadLabelsFromDraftPayload(payload), fileContents);
  const completedFiles = placeholderFilesFromDraftAttachments(fileContents);
  const pendingFiles = placeholderFilesFromPendingUploadLabels(pendingLabels);
  return {
    fileContents,
    pendingLabels,
    completedFiles,
    pendingFiles,
    restoredFiles: [...completedFiles, ...pendingFiles],
  };
}
