/** Switches on what the app has screens for. */
export const DEFAULT_PUBLIC_CONFIG = {
  instanceName: 'Local portal',
  defaultModel: 'auto',
  orvane: { enabled: true, autoDetectPII: true, autoDetectBiases: true },
  featureFlags: { secureMediaStudio: true, agentManagement: true, knowledgebase: true },
  knowledgebaseEnabled: true,
  teamMembersEnabled: true,
  solutionHub: { enabled: true },
  imageStudio: { enabled: true },
  tts: { enabled: true, defaultVoice: 'nova' },
};
