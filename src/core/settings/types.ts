import type { ChatFolder, PinnedItem } from '@/core/conversations/types';

export type ChatView = 'basic' | 'advanced';
/** How one chat treats personal data. */
export type EncryptionMode = 'auto' | 'preview' | 'off';
/** The same choice as the account stores it. */
export type OrvaneMode = 'auto' | 'preview' | 'disabled';
export type PluginSelectionMode = 'auto' | 'manual' | 'off';

/**
 * The account's settings, read and saved whole. The web portal writes it too, so any value may be
 * null or of another shape than named here: readers narrow what they take. Keys that this client
 * only carries from one save to the next are not named.
 */
export type SettingsDocument = {
  owner?: string | null;
  darkMode?: string | null;
  defaultModel?: string | null;
  simplifiedChatView?: boolean | null;
  memoryDefaultEnabled?: boolean | null;
  sessionPriming?: boolean | null;
  knowledgeGrounding?: boolean | null;
  workerModel?: unknown;
  restoreLastConversationOnReload?: boolean | null;
  timezone?: string | null;
  primingData?: unknown;
  selectedConversation?: string | null;
  session?: { primaryConversationId?: string | null; updatedAt?: string } | null;
  creation_timestamp?: string | null;
  last_modified_timestamp?: string | null;
  dialogFolders?: ChatFolder[] | null;
  agentFolders?: ChatFolder[] | null;
  pinnedItems?: PinnedItem[] | null;
  modelOverrides?: unknown;
  imageProcessingMode?: string | null;
  preferredLanguage?: string | null;
  orvaneLanguages?: string[] | null;
  orvaneRegions?: string[] | null;
  orvaneMode?: string | null;
  pluginMode?: string | null;
  alwaysOnPlugins?: string[] | null;
  defaultPlugins?: string[] | null;
  toolAccess?: unknown;
  [key: string]: unknown;
};

export type KnowledgeToggles = {
  webResearch: boolean;
  knowledgebase: boolean;
  files: boolean;
  images: boolean;
  memories: boolean;
};

/** A chat's per-model options. An absent one runs at the model's default. */
export type ChatAiSettings = {
  temperature?: number;
  reasoningEffort?: string;
  verbosity?: 'low' | 'medium' | 'high';
  maxOutputMode?: 'auto' | 'max';
  fastMode?: boolean;
  extendedCacheRetention?: boolean;
};

export type ChatPluginSelection = { selectionMode: PluginSelectionMode; selectedIds: string[] };

export type ChatSettings = {
  chatView: ChatView;
  folderId: string | null;
  encryptionMode: EncryptionMode;
  knowledgeContext: KnowledgeToggles;
  plugins: ChatPluginSelection;
  ai: ChatAiSettings;
};
