import type { FileContent } from '@/core/uploads/types';
import { toMinimalFileContent } from './draftFiles';
import type { DraftPayload, DraftWarning } from './types';

export const MAX_DRAFT_PAYLOAD_BYTES = 256 * 1024;

function fits(payload: DraftPayload): boolean {
  try {
    return new TextEncoder().encode(JSON.stringify(payload)).length <= MAX_DRAFT_PAYLOAD_BYTES;
  } catch {
    return false;
  }
}

function mapFiles(payload: DraftPayload, change: (record: FileContent) => FileContent): DraftPayload {
  return payload.file_contents ? { ...payload, file_contents: payload.file_contents.map(change) } : payload;
}

/** The stages remove the least important data first. */
const TRIMMING_STAGES: ((payload: DraftPayload) => DraftPayload)[] = [
  ({ segments: _segments, ...rest }) => mapFiles(rest, (record) => ({ ...record, text: '' })),
  ({ pasted_content_chips: _chips, ...rest }) => rest,
  (payload) => mapFiles(payload, toMinimalFileContent),
];

/** The prompt text and the mentions are never trimmed, so the result can still be over the limit. */
export function trimDraftPayloadToLimit(payload: DraftPayload, warn?: DraftWarning): DraftPayload {
  if (fits(payload)) return payload;
  let trimmed = payload;
  for (const trim of TRIMMING_STAGES) {
    trimmed = trim(trimmed);
    if (fits(trimmed)) return trimmed;
  }
  warn?.('Draft payload still exceeds size limit after trimming; dropping attachments from the persisted draft.');
  const { file_contents: _files, ...withoutFiles } = trimmed;
  return withoutFiles;
}
