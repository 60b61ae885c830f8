import { slimFileContentForDraft } from './draftFiles';
import { normalizeDraftLauncher } from './draftLauncher';
import { trimDraftPayloadToLimit } from './trimDraftPayloadToLimit';
import type { ComposerDraftSnapshot, DraftPayload, DraftWarning } from './types';

export const DRAFT_PAYLOAD_VERSION = 1;

/** Returns the fields that hold something, in their order. */
export function filledFields<Fields extends object>(contents: Fields): Partial<Fields> {
  const filled = Object.entries(contents).filter(([, value]) => (Array.isArray(value) ? value.length > 0 : value));
  return Object.fromEntries(filled) as Partial<Fields>;
}

/** A payload of this moment, with those of `contents` that hold something, in their order. */
export function stampPayload(promptText: string, contents: Partial<DraftPayload>): DraftPayload {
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
