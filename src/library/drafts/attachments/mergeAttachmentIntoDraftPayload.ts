import { attachmentIdentity, fileContentsFromDraftPayload, slimFileContentForDraft } from '@/core/drafts/draftFiles';
import { normalizeDraftLauncher } from '@/core/drafts/draftLauncher';
import { stampPayload } from '@/core/drafts/draftPayload';
import { trimDraftPayloadToLimit } from '@/core/drafts/trimDraftPayloadToLimit';
import type { DraftPayload, DraftWarning } from '@/core/drafts/types';
import type { FileContent } from '@/core/uploads/types';
import { pendingUploadLabelMatchesFileContent } from './pendingUploadLabels';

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
