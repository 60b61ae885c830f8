import type { BranchMetadata, DurableStreamingStatus, UserBranchInfo } from '@/core/dialog/types';
import type { OrvaneMetadata } from '@/core/orvane/types';
import type { KnowledgeContext } from '@/core/settings/knowledgeContextType';
import type { FileContent } from '@/core/uploads/types';

export type MessageRole = 'user' | 'assistant';

/** One entry of a user message's `files`. The extracted text travels in `fileContents`. */
export type MessageFileEntry = {
  filename: string;
  token_count: number;
  timestamp: string;
  full_text_representation: string;
  file_id?: string;
  image_id?: string;
  thumbnail_url?: string;
  processing_mode?: string;
};

/** An open record: the server adds keys of its own, and readers check what they use. */
export type MessageMetadata = {
  id?: string;
  modelId?: string;
  modelName?: string;
  /** Follows one shown message through every merge, so that its row is never rendered anew. */
  clientStableKey?: string;
  /** What a finished answer replies to, while storage hasn't given it its ids yet. */
  questionNodeId?: string;
  isPlaceholder?: boolean;
  isStreamingAssistant?: boolean;
  regenerating?: boolean;
  interrupted_by_user?: boolean;
  [key: string]: unknown;
};

export type MessageModel = { id: string; name: string };

/** How a message was made. */
export type MessageInfoFields = {
  completion_tokens?: number;
  streamingDuration?: number;
  processing_metrics?: unknown[];
  privacyData?: Record<string, unknown>;
  model?: MessageModel;
  plugins?: string[];
  fileContents?: FileContent[];
  file?: { filename: string; [key: string]: unknown };
  agentExecution?: Record<string, unknown>;
  attachedEmailIds?: { messageId: string; userEmail: string }[];
  orvaneMetadata?: OrvaneMetadata;
};

/** One message of a flattened conversation. */
export type ChatMessage = MessageInfoFields & {
  role: MessageRole;
  content: string;
  nodeId?: string;
  parentNodeId?: string;
  metadata?: MessageMetadata;
  /** What an answer streamed so far, while its `content` is still blank. */
  partialText?: string;
  durableStreamingStatus?: DurableStreamingStatus;
  activeUserBranchIndex?: number;
  activeAssistantBranchIndex?: number;
  userBranchMetadata?: BranchMetadata;
  assistantBranchMetadata?: BranchMetadata;
  userBranchInfo?: UserBranchInfo;
  files?: MessageFileEntry[];
  /** The whole subtree below the message: as deep as the chat is long, and shared between messages. */
  responses?: ChatMessage[];

  // Set by the client on the messages it sends.
  targetNodeId?: string;
  /** Other clients store what they like: `readStoredMentions` reads them. */
  mentions?: unknown;
  knowledgeContext?: KnowledgeContext;
  knowledgeGrounding?: boolean;
  /** A user message that waits behind the running answer. */
  pending?: boolean;

  // Found only on messages that the server flattened.
  timestamp?: string;
  originalContent?: string;
  primingContent?: string;
  modelId?: string;
  modelSettings?: Record<string, unknown>;
  generatedImages?: unknown[];
  generatedFiles?: unknown[];
  generatedSpeech?: unknown[];
  grounding?: unknown[];
};
