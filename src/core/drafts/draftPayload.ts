import type { FileContent } from '@/core/uploads/types';
import { asRecord, isNonEmptyList, nonBlankText } from '@/core/values/narrow';
import { attachmentIdentity, fileContentsFromDraftPayload, slimFileContentForDraft } from './draftFiles';
import { normalizeDraftLauncher } from './draftLauncher';
import { pendingUploadLabelMatchesFileContent } from './pendingUploadLabels';
import { trimDraftPayloadToLimit } from './trimDraftPayloadToLimit';
import type { ComposerDraftSnapshot, DraftPayload, DraftWarning } from './types';

export const DRAFT_PAYLOAD_VERSION = 1;

/** Returns the fields that hold something, in their order. */
export function filledFields<Fields extends object>(contents: Fields): Partial<Fields> {
  const filled = Object.entries(contents).filter(([, value]) => (Array.isArray(value) ? value.length > 0 : value));
  return Object.fromEntries(filled) as Partial<Fields>;
}

/** A payload of this moment, with those of `contents` that hold something, in their order. */
function stampPayload(promptText: string, contents: Partial<DraftPayload>): DraftPayload {
  return {
    prompt_text: promptText,
    updated_at: new Date().toISOString(),
    version: DRAFT_PAYLOAD_VERSION,
    ...filledFields(contents),
  };
}

export function buildDraftPayload(snapshot: ComposerDraftSnapshot, warn?: DraftWarning): DraftPayload {
  const { promptText, mentionValue, fileContents, launcher, pendingUploadFileNames } = snapshot;
  const payload = stampPayload(promptText ?? mentionValue?.plainText ?? '', {
    segments: mentionValue?.segments,
    mentions: mentionValue?.mentions,
    pasted_content_chips: mentionValue?.pastedContentChips,
    file_contents: fileContents?.map(slimFileContentForDraft),
    launcher: normalizeDraftLauncher(launcher),
    pending_uploads: pendingUploadFileNames?.filter(Boolean).map((name) => ({ file_name: name })),
  });
  return trimDraftPayloadToLimit(payload, warn);
}

/** Adds a file whose upload ended after its draft was stored. */
export function mergeAttachmentIntoDraftPayload(
  payload: DraftPayload | null | undefined,
  record: FileContent,
  { clearAllPending = false, warn }: { clearAllPending?: boolean; warn?: DraftWarning } = {},
): DraftPayload {
  const files = fileContentsFromDraftPayload(payload);
  const identity = attachmentIdentity(record);
  const isKnown = identity !== null && files.some((file) => attachmentIdentity(file) === identity);
  const pending = clearAllPending ? [] : payload?.pending_uploads;

  const merged = stampPayload(payload?.prompt_text ?? '', {
    segments: payload?.segments,
    mentions: payload?.mentions,
    pasted_content_chips: payload?.pasted_content_chips,
    launcher: normalizeDraftLauncher(payload?.launcher),
    pending_uploads: pending?.filter(({ file_name }) => !pendingUploadLabelMatchesFileContent(file_name, record)),
    file_contents: (isKnown ? files : [...files, record]).map(slimFileContentForDraft),
  });
  return trimDraftPayloadToLimit(merged, warn);
}

/** Whether a stored payload has anything to fill a composer with. */
export function draftPayloadIsHydratable(payload: unknown): boolean {
  const { prompt_text, file_contents, pending_uploads } = asRecord(payload) ?? {};
  return nonBlankText(prompt_text) !== undefined || isNonEmptyList(file_contents) || isNonEmptyList(pending_uploads);
}
