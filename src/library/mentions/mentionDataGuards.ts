import type {
  AgentMentionData,
  AttachedFileMentionData,
  ChatMentionData,
  ExternalFileMentionData,
  KnowledgebaseMentionData,
  OneDriveMentionData,
  PersonalFolderMentionData,
  PluginMentionData,
  TeamMentionData,
  TeamSimGroupMentionData,
} from '@/core/mentions/mentionData';
import { hasFields } from '@/core/mentions/mentionDataGuards';

export const isChatMentionData = hasFields<ChatMentionData>('conversationId', 'conversationTitle');
export const isAgentMentionData = hasFields<AgentMentionData>('agentId', 'agentTitle');
export const isKnowledgebaseMentionData = hasFields<KnowledgebaseMentionData>('entryId', 'entryTitle');
export const isTeamMentionData = hasFields<TeamMentionData | TeamSimGroupMentionData>('teamMemberId', 'displayName');
export const isPluginMentionData = hasFields<PluginMentionData>('pluginId', 'pluginName');
export const isOneDriveMentionData = hasFields<OneDriveMentionData>('fileId', 'fileName');
export const isExternalFileMentionData = hasFields<ExternalFileMentionData>('fileKey', 'fileName', 'sourceType');
export const isAttachedFileMentionData = hasFields<AttachedFileMentionData>('attachmentFileId', 'fileName');
export const isPersonalFolderMentionData = hasFields<PersonalFolderMentionData>('personalFolderSourceIds', 'entryId');

export function isTeamSimGroupMentionData(data: object): data is TeamSimGroupMentionData {
  return isTeamMentionData(data) && 'entityType' in data && data.entityType === 'sim_group';
}
