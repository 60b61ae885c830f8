/** Every entry of the server-state cache. A writer replaces or invalidates an entry; its readers follow. */
export const queryKeys = {
  settings: ['settings'],
  publicConfig: ['publicConfig'],
  portalVersion: ['portalVersion'],
  models: ['models'],
  userProfile: ['user-profile'],

  conversations: ['conversations'],
  conversation: (id: string) => ['conversation', id] as const,
  multiDialogIndex: ['multi-dialog-index'],
  shareRecords: ['share-records'],

  endedMediaRuns: ['ended-media-run'],
  endedMediaRun: (mediaType: string, runId: string) => ['ended-media-run', mediaType, runId] as const,

  mediaRuns: ['media-runs'],
  mediaProviders: (type: string) => ['media-providers', type] as const,
  /** The studio's preview and the library screen read pages of different lengths. */
  mediaLibrary: (type: string) => ['media-library', type] as const,
  mediaLibraryFull: (type: string) => ['media-library-full', type] as const,
  mediaItem: (type: string, id: string) => ['media-item', type, id] as const,
  mediaCollectionList: (type: string) => (type === 'image' ? ['media-galleries'] : ['media-playlists', type]),
  everyMediaCollection: ['media-collection'],
  mediaCollection: (kind: string, id: string) => ['media-collection', kind, id] as const,

  /** The browser's second script, which fails and is tried again like a read. */
  lazyBundle: ['lazy-bundle'],

  pluginsCatalog: ['pluginsCatalog'],
  mcpServers: ['mcp-servers'],

  usage: (period: string) => ['user-usage', period] as const,
  storageUtilization: ['storage-utilization'],
  privacyConsents: ['privacy-consents'],
  consentPlugins: ['plugins-catalog'],
  orvaneLanguagePacks: ['orvane-language-packs'],
  credentials: (type: string) => ['credentials', type] as const,
  externalSources: ['external-sources'],
  helpDocs: ['help-docs'],
  helpDoc: (language: string, fileName: string) => ['help-doc', language, fileName] as const,

  agents: ['agents'],
  teamPlans: (memberId: string) => ['team-plans', memberId] as const,
  /** Whole notes only: the editor shows what it finds here, so pages and lightweight reads stay out. */
  knowledgebase: ['knowledgebase'],
  solutionCatalog: ['solution-catalog'],
  solutionDeployments: ['solution-deployments'],
} as const;
