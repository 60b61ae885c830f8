export type MentionMediaType = 'images' | 'music' | 'video';

export type VirtualFolderKind =
  | 'chat_attachments'
  | 'media_attachments'
  | 'media_assets'
  | 'knowledgebase'
  | 'external';

export type ChatMentionData = {
  sourceId: string;
  conversationId: string;
  conversationTitle: string;
  messageCount: number;
  lastModified?: string;
  folderId: string | null;
  folderName?: string;
};

/** An agent or, with the `run…` fields, one of its runs. */
export type AgentMentionData = {
  sourceId: string;
  agentId: string;
  agentTitle: string;
  runConversationId?: string;
  runTimestamp?: string;
  runStatus?: string;
};

export type KnowledgebaseMentionData = {
  sourceId: string;
  entryId: string;
  entryTitle: string;
  category?: string;
  summary?: string;
  parentEntryId?: string;
  hasChildren: boolean;
  childCount: number;
  libraryScope?: string;
  entryType?: string;
  isShared?: boolean;
  sharePermission?: string;
  path?: string;
  subKind?: string;
};

export type ExternalSourceMentionData = {
  sourceId: string;
  sourceType: string;
  entryId: string;
  entryTitle: string;
  url?: string;
};

export type TeamMentionData = {
  sourceId: string;
  teamMemberId: string;
  displayName: string;
  role?: string;
  department?: string;
  memberType: 'member' | 'sim' | 'expert';
  includeContext: { chatHistory: boolean; memories: boolean; plans: boolean };
};

export type TeamSimGroupMentionData = {
  sourceId: string;
  teamMemberId: string;
  displayName: string;
  entityType: 'sim_group';
  ownerDisplayName: string;
  panelPresetId: string;
  panelPresetName: string;
  panelMode: string;
  panelMembers: { agentId: string; displayName?: string; role?: string; weight?: number }[];
  groupDescription?: string;
  groupPrompt?: string;
  linkedKnowledgebaseEntries?: unknown[];
};

export type PluginMentionData = {
  sourceId: string;
  pluginId: string;
  pluginName: string;
  description?: string;
  category: string;
  icon?: string;
};

export type MediaMentionData = {
  sourceId: string;
  mediaId: string;
  mediaType: MentionMediaType;
  title: string;
  provider?: string;
  prompt?: string;
  thumbnailUrl?: string;
  /** In seconds. */
  duration?: number;
  dimensions?: { width: number; height: number };
};

export type OneDriveMentionData = {
  sourceId: string;
  fileId: string;
  fileName: string;
  mimeType?: string;
  size: number;
  lastModified?: string;
  webUrl?: string;
};

/** One folder of a connected file source or, with an empty `folderPath`, the whole source. */
export type ExternalFolderMentionData = {
  sourceId: string;
  connectorId: string;
  folderPath: string;
  folderName?: string;
  sourceLabel?: string;
  datasourceType?: string;
  datasourceId?: string;
  fileCount?: number;
};

export type ExternalFileMentionData = {
  sourceId: string;
  fileKey: string;
  fileName: string;
  path?: string;
  sourceType: string;
  sourceLabel?: string;
  datasourceType?: string;
  connectorId?: string;
  datasourceId?: string;
  preview?: string;
};

export type VirtualFolderMentionData = {
  sourceId: VirtualFolderKind;
  folderKind: VirtualFolderKind;
  folderLabel: string;
  preview: string;
};

export type AttachedFileMentionData = {
  sourceId: string;
  attachmentFileId: string;
  chatAttachmentId?: string;
  fileName: string;
  mimeType?: string;
};

export type PersonalFolderMentionData = {
  sourceId: string;
  personalFolderSourceIds: string[];
  entryId: string;
  entryTitle: string;
};

/** What a mention points at. The records carry no tag: `mentionDataGuards` tells them apart. */
export type MentionData =
  | ChatMentionData
  | AgentMentionData
  | KnowledgebaseMentionData
  | ExternalSourceMentionData
  | TeamMentionData
  | TeamSimGroupMentionData
  | PluginMentionData
  | MediaMentionData
  | OneDriveMentionData
  | ExternalFolderMentionData
  | ExternalFileMentionData
  | VirtualFolderMentionData
  | AttachedFileMentionData
  | PersonalFolderMentionData;
