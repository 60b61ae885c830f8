/** What a stored draft puts into a composer. */
import type { DraftPayload } from '@/core/drafts/types';
import { createMentionInputValueFromText } from '@/core/mentions/mentionInputValue';
import type { MentionInputValue } from '@/core/mentions/types';
import type { FileContent } from '@/core/uploads/types';
import { asList, asRecord, asText, isNonEmptyList, isRecord, nonBlankText, trimmedText } from '@/core/values/narrow';

const UNKNOWN_TYPE = 'application/octet-stream';

/** Other clients store drafts too, so any field may be missing. */
export type StoredDraft = Partial<DraftPayload>;

/** Stands in a composer's attachment list for a file that a draft only refers to. It has no content. */
export type PlaceholderFile = { name: string; type: string; size: 0 };

/** Narrows a conversation's `draft`. */
export function asStoredDraft(draft: unknown): StoredDraft | undefined {
  return isRecord(draft) ? draft : undefined;
}

export function mentionInputValueFromDraftPayload(payload: StoredDraft): MentionInputValue {
  const plainText = asText(payload.prompt_text) ?? '';
  const { segments, mentions, pasted_content_chips: pastedContentChips } = payload;
  if (!isNonEmptyList(segments)) return createMentionInputValueFromText(plainText);
  return {
    plainText,
    segments,
    mentions: mentions ?? [],
    ...(isNonEmptyList(pastedContentChips) && { pastedContentChips }),
  };
}

/** The names of the files that were still uploading. */
export function pendingUploadLabelsFromDraftPayload(payload: StoredDraft): string[] {
  return asList(payload.pending_uploads).flatMap((upload) => trimmedText(asRecord(upload)?.file_name) ?? []);
}

export function placeholderFilesFromPendingUploadLabels(labels: readonly string[]): PlaceholderFile[] {
  return labels.map((name) => ({ name, type: UNKNOWN_TYPE, size: 0 }));
}

export function placeholderFilesFromDraftAttachments(records: readonly Partial<FileContent>[]): PlaceholderFile[] {
  return records.map(({ file_id, metadata }, index) => ({
    name: trimmedText(metadata?.source) || asText(file_id) || `attachment-${index + 1}`,
    type: asText(metadata?.filetype) || UNKNOWN_TYPE,
    size: 0,
  }));
}

/** Whether a stored payload has anything to fill a composer with. */
export function draftPayloadIsHydratable(payload: unknown): boolean {
  const { prompt_text, file_contents, pending_uploads } = asRecord(payload) ?? {};
  return nonBlankText(prompt_text) !== undefined || isNonEmptyList(file_contents) || isNonEmptyList(pending_uploads);
}
