/** Switches on only what the app has screens for: the chat, with its privacy check. */
export const DEFAULT_PUBLIC_CONFIG = {
  instanceName: 'Local portal',
  defaultModel: 'auto',
  orvane: { enabled: true, autoDetectPII: true, autoDetectBiases: true },
  featureFlags: { secureMediaStudio: true, agentManagement: false, knowledgebase: false },
  knowledgebaseEnabled: false,
  teamMembersEnabled: false,
  solutionHub: { enabled: false },
  imageStudio: { enabled: true },
  tts: { enabled: false },
};
