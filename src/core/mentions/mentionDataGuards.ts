import type {
  AgentMentionData,
  AttachedFileMentionData,
  ChatMentionData,
  ExternalFileMentionData,
  ExternalFolderMentionData,
  ExternalSourceMentionData,
  KnowledgebaseMentionData,
  MediaMentionData,
  OneDriveMentionData,
  PersonalFolderMentionData,
  PluginMentionData,
  TeamMentionData,
  TeamSimGroupMentionData,
  VirtualFolderMentionData,
} from './mentionData';

// Only the presence of fields is tested, so one record can pass several tests (a wiki page is both
// a knowledge base entry and an external source entry): callers test in the order they need.
function hasFields<Data extends object>(...fields: (keyof Data & string)[]) {
  return (data: object): data is Data => fields.every((field) => field in data);
}

export const isChatMentionData = hasFields<ChatMentionData>('conversationId', 'conversationTitle');
export const isAgentMentionData = hasFields<AgentMentionData>('agentId', 'agentTitle');
export const isKnowledgebaseMentionData = hasFields<KnowledgebaseMentionData>('entryId', 'entryTitle');
export const isTeamMentionData = hasFields<TeamMentionData | TeamSimGroupMentionData>('teamMemberId', 'displayName');
/** @public */
export const isPluginMentionData = hasFields<PluginMentionData>('pluginId', 'pluginName');
export const isMediaMentionData = hasFields<MediaMentionData>('mediaId', 'mediaType');
export const isOneDriveMentionData = hasFields<OneDriveMentionData>('fileId', 'fileName');
export const isExternalSourceMentionData = hasFields<ExternalSourceMentionData>('entryId', 'sourceType', 'sourceId');
export const isVirtualFolderMentionData = hasFields<VirtualFolderMentionData>('folderKind', 'folderLabel');
export const isExternalFileMentionData = hasFields<ExternalFileMentionData>('fileKey', 'fileName', 'sourceType');
export const isExternalFolderMentionData = hasFields<ExternalFolderMentionData>('connectorId', 'folderPath');
export const isAttachedFileMentionData = hasFields<AttachedFileMentionData>('attachmentFileId', 'fileName');
export const isPersonalFolderMentionData = hasFields<PersonalFolderMentionData>('personalFolderSourceIds', 'entryId');

export function isTeamSimGroupMentionData(data: object): data is TeamSimGroupMentionData {
  return isTeamMentionData(data) && 'entityType' in data && data.entityType === 'sim_group';
}
