import type { ConversationBranchFields } from '@/core/dialog/types';
import type { ChatMessage, MessageModel } from '@/core/messages/types';
import type { ChatPluginSelection } from '@/core/settings/types';

export type ConversationRetention = {
  /** The user fixed the retention, so the classifier leaves the conversation alone. */
  userOverride?: unknown;
  softDeletedAt?: string | null;
  classification?: { class?: string; schemaVersion?: number };
};

/** The server owns this record: fields that the client doesn't know travel with it unchanged. */
export type ConversationMetadata = {
  /** "user", "research", "agent", "scheduler", "team_member", "expert", "sub_agent" or "api". */
  source?: string;
  /** "created", "processing", "complete" or "error". */
  llm_state?: string;
  /** A parked draft conversation. */
  is_draft?: boolean;
  /** A new chat whose server record is being created. */
  pendingCreate?: boolean;
  heavyConfig?: unknown;
  agentId?: string;
  teamMemberId?: string;
  executionStatus?: string;
  retention?: ConversationRetention;
  lastModified?: string;
  createdAt?: string;
  [field: string]: unknown;
};

export type ConversationStreamingStatus = 'thinking' | 'streaming' | 'retrieving_file' | 'idle' | 'error';

/** One conversation. Read whole from storage, it also keeps the document's other root fields. */
export type Conversation = ConversationBranchFields & {
  id: string;
  title: string;
  /** The flattened active path; empty in a conversation made from an index row. */
  messages: ChatMessage[];
  /** True once read from storage, false when known not to be loaded. */
  messagesLoaded?: boolean;
  /** Missing while nobody has chosen one for this conversation. */
  model?: MessageModel;
  prompt: string;
  temperature: number;
  /** Storage held no temperature, so the one above is nobody's choice. Never sent. */
  temperatureIsDefault?: boolean;
  /** Client only: the stored conversation couldn't be read, and this record holds no more than a send put into it. */
  isStandIn?: boolean;
  folderId: string | null;
  owner: string;
  pseudonymization: boolean;
  encryption: boolean;
  saved: boolean;
  plugins: string[];
  /** Client only: how they were chosen on this device. */
  pluginSelection?: ChatPluginSelection;
  creation_timestamp: string;
  last_modified_timestamp: string;
  last_user_activity_timestamp?: string;
  metadata?: ConversationMetadata;
  hasPersistedRecord?: boolean;
  isStreaming?: boolean;
  streamingStatus?: ConversationStreamingStatus;
  hasUnreadContent?: boolean;
  lastViewedAt?: string;
  /** The payload of a parked draft, as stored; the draft rules narrow it. */
  draft?: unknown;
  retention?: ConversationRetention;
  hasMoreMessages?: boolean;
  loadedMessages?: number;
  totalMessages?: number;
  mediaGenerationTools?: string[];
  mcpTools?: unknown[];
  memoryMode?: string;
};

export type MaybeConversation = Partial<Conversation> | null | undefined;

/** One row of the multi-model dialog index. */
export type MultiDialogEntry = {
  id: string;
  title?: string;
  creation_timestamp?: string;
  last_modified_timestamp?: string;
};

/** A chat or agent folder of the settings document, with its fields in stored order. */
export type ChatFolder = {
  id: string;
  name: string;
  type: 'chat' | 'agent';
  share: 'private' | 'shared' | 'public';
  show: boolean;
};

/** A folder as the list rules accept it: one without a type is a chat folder. */
export type ListFolder = Pick<ChatFolder, 'id' | 'name'> &
  Partial<ChatFolder> & { creation_timestamp?: string; last_modified_timestamp?: string };

export type PinnedItemType = 'conversation' | 'multimodel' | 'team-member';

/** A pin of the settings document, with its fields in stored order. */
export type PinnedItem = {
  id: string;
  type: PinnedItemType;
  /** Smallest first. */
  order: number;
  pinnedAt: string;
};

export type ChatListSort = 'date-desc' | 'date-asc' | 'name-asc' | 'name-desc';
