/** One plugin of the portal's catalog. Fields that the client doesn't read are kept. */
export type PluginCatalogEntry = {
  id: string;
  name?: string;
  description?: string;
  category?: string;
  icon?: string;
  /** Only an explicit false means "not installed". */
  isInstalled?: boolean;
  externalData?: { sendsDataExternal?: boolean };
  [field: string]: unknown;
};

/** A plugin proposed for a message. */
export type DetectedPlugin = { id: string; reason: string };

export type PluginMode = 'auto' | 'manual';

export type ToolAccessExtensions = {
  pluginMode: PluginMode;
  alwaysOnPluginIds: string[];
  pinnedOffPluginIds: string[];
};

export type ToolAccessInternal = {
  memory: boolean;
  knowledgebase: boolean;
  fileRetrieval: boolean;
  mediaGeneration: boolean;
  webResearch: boolean;
  multitask: boolean;
  mcp: boolean;
  officeGeneration: boolean;
  externalFiles: boolean;
  diagrams: boolean;
};

/** Which tools the account lets the model use; stored under the settings key `toolAccess`. */
export type ToolAccess = {
  globalEnabled: boolean;
  mode: 'auto' | 'off';
  extensions: ToolAccessExtensions;
  internal: ToolAccessInternal;
};

/** The device's web tool switches. */
export type WebToolToggles = { webSearch: boolean; webGet: boolean };

export type ToolsPolicy = 'normal' | 'none';

/** A channel forced open for one turn, whatever the account allows. */
export type ToolChannelOverride = {
  channel: 'knowledgebase' | 'fileRetrieval' | 'externalFiles' | 'extensions';
  reason: string;
  mentionTitles?: string[];
};

/** The tools of one turn, sent whole with the chat request. */
export type EffectiveToolChannels = {
  ragPluginIds: string[];
  memory: boolean;
  knowledgebase: boolean;
  fileRetrieval: boolean;
  mediaToolIds: string[];
  webResearch: boolean;
  multitask: boolean;
  mcp: boolean;
  officeGeneration: boolean;
  externalFiles: boolean;
  diagrams: boolean;
  toolsPolicy: ToolsPolicy;
  overrides: ToolChannelOverride[];
  /** Detected plugins that were left out because the account pinned them off. */
  suppressedAutoDetections: DetectedPlugin[];
};
