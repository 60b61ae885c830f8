import { asList, isNonEmptyList, isRecord, nonBlankText, type UnknownRecord } from '@/core/values/narrow';
import { pickDialogRootSchemaFields } from './dialogSchema';

/** Brings the active root index and the root count in line with `dialog`, in place. */
export function normalizeDialogBranchFieldsForSave(document: UnknownRecord): void {
  const rootCount = asList(document.dialog).length;
  const { activeDialogIndex, dialogBranchMetadata } = document;
  if (typeof activeDialogIndex === 'number') {
    if (rootCount === 0) delete document.activeDialogIndex;
    else document.activeDialogIndex = Math.min(activeDialogIndex, rootCount - 1);
  }
  if (!isRecord(dialogBranchMetadata)) return;
  if (dialogBranchMetadata.totalBranches !== undefined && dialogBranchMetadata.totalBranches !== null) {
    document.dialogBranchMetadata = { ...dialogBranchMetadata, totalBranches: rootCount };
  }
}

/** Replaces all that `saveData` holds, in place. Fields outside the stored schema, such as `id`, don't survive. */
export function applyMergedDialogPayloadToSaveData(saveData: UnknownRecord, mergedPayload: UnknownRecord): void {
  const fields = pickDialogRootSchemaFields(mergedPayload);
  normalizeDialogBranchFieldsForSave(fields);
  for (const field of Object.keys(saveData)) delete saveData[field];
  Object.assign(saveData, fields);
}

/** Stamps the time of the save and drops blank search domains. */
export function buildConversationSavePayload<Saved extends { creation_timestamp?: string; searchDomains?: unknown }>(
  conversation: Saved,
  { now }: { now: string },
): Saved & { creation_timestamp: string; last_modified_timestamp: string } {
  const { searchDomains } = conversation;
  return {
    ...conversation,
    last_modified_timestamp: now,
    creation_timestamp: conversation.creation_timestamp || now,
    ...(isNonEmptyList(searchDomains) && { searchDomains: searchDomains.filter(nonBlankText) }),
  };
}
