import type {
  ExternalFolderMentionData,
  ExternalSourceMentionData,
  MediaMentionData,
  VirtualFolderMentionData,
} from './mentionData';

// Only the presence of fields is tested, so one record can pass several tests (a wiki page is both
// a knowledge base entry and an external source entry): callers test in the order they need.
export function hasFields<Data extends object>(...fields: (keyof Data & string)[]) {
  return (data: object): data is Data => fields.every((field) => field in data);
}

export const isMediaMentionData = hasFields<MediaMentionData>('mediaId', 'mediaType');
export const isExternalSourceMentionData = hasFields<ExternalSourceMentionData>('entryId', 'sourceType', 'sourceId');
export const isVirtualFolderMentionData = hasFields<VirtualFolderMentionData>('folderKind', 'folderLabel');
export const isExternalFolderMentionData = hasFields<ExternalFolderMentionData>('connectorId', 'folderPath');
