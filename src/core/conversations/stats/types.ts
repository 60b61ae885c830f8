/** Milliseconds spent in each kind of processing. */
export type ProcessingMetrics = {
  thinking: number;
  research: number;
  tool_execution: number;
  api_call: number;
  analysis: number;
  planning: number;
  other: number;
};

/** One model's share of a conversation. Tokens are estimated where the server gave no count. */
export type ModelStats = {
  modelId: string;
  modelName: string;
  assistantMessages: number;
  totalInputTokens: number;
  totalOutputTokens: number;
  totalStreamingDurationMs: number;
};

export type ConversationStats = {
  creationDate: string;
  lastModifiedDate: string;
  totalUserMessages: number;
  totalAssistantMessages: number;
  totalBranches: number;
  /** In the order of each model's first appearance. */
  modelStats: ModelStats[];
  totalStreamingDurationMs: number;
  processingMetrics: ProcessingMetrics;
  totalFiles: number;
  pluginsUsed: string[];
};

/** What the statistics read of a message, in a flat list or in a thread of a multi-model dialog. */
export type StatsMessage = {
  role: string;
  content?: string;
  text?: string;
  files?: readonly { filename?: string; token_count?: number }[];
  fileContents?: readonly { text?: string; metadata?: { source?: string } }[];
  plugins?: readonly string[];
  responses?: readonly unknown[];
  model?: { id?: string; name?: string };
  modelId?: string;
  completion_tokens?: number;
  streamingDuration?: number;
  processing_metrics?: readonly unknown[];
};

export type StatsDates = { creation_timestamp?: string; last_modified_timestamp?: string };
