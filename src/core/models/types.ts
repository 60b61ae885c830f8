/** What a model can do. An absent flag reads as false. */
export type ModelCapabilities = {
  supportsReasoningEffort?: boolean;
  supportsVerbosity?: boolean;
  supportsPriorityProcessing?: boolean;
  supportsPromptCaching?: boolean;
  supportsVision?: boolean;
  supportsAudio?: boolean;
  supportsVideo?: boolean;
  /** When absent, the request builder decides by operator; an explicit value always wins. */
  supportsNativeFunctionCalling?: boolean;
  /** The model needs its tool instructions as plain text. */
  requiresBasicInstructions?: boolean;
  requiresStrictToolCatalog?: boolean;
  workerOnly?: boolean;
  unrestricted?: boolean;
  supportsFastMode?: boolean;
  fastModeModelId?: string;
  supportsCacheRetentionToggle?: boolean;
  supportsSearchContextSize?: boolean;
  supportsSearchMode?: boolean;
  supportsSearchFilters?: boolean;
  useResponsesApi?: boolean;
  requiresDataRetentionConsent?: boolean;
  supportsWebSearchToggle?: boolean;
  webSearchDefaultEnabled?: boolean;
};

/** One model, in the server's list, the built-in catalog, a conversation and a chat request alike. */
export type ModelEntry = ModelCapabilities & {
  id: string;
  /** Sort position in menus. Neither unique nor whole. */
  index: number;
  /** A `ModelOperator` label. */
  operator: string;
  /** Not unique: a reasoning twin shares the name of its plain twin. */
  name: string;
  /** The context window; 0 for Auto. */
  tokenLimit: number;
  outputTokenLimit?: number;
  inputTokenLimit?: number;
  prompt: string;
  /** A disabled entry isn't offered, but still resolves stored values. */
  enabled: boolean;
  /** A `ModelType` description text. */
  modelType: string;
  defaultTemperature: number;
  fixedTemperature?: boolean;
  iconFile?: string;
  starred?: boolean;
};
