/** What a portal tells every client about itself. With an empty record the app offers only the chat. */
export type PublicConfig = {
  /** The account's own default model wins over this one. */
  defaultModel?: string;
  featureFlags?: { secureMediaStudio?: boolean; agentManagement?: boolean; knowledgebase?: boolean };
  knowledgebaseEnabled?: boolean;
  teamMembersEnabled?: boolean;
  solutionHub?: { enabled?: boolean };
  /** Only `false` turns the media tools of a chat off. */
  imageStudio?: { enabled?: boolean };
  /** Off unless `enabled` is true; the two detections are on unless false. */
  orvane?: { enabled?: boolean; autoDetectPII?: boolean; autoDetectBiases?: boolean };
  tts?: { enabled?: boolean; defaultVoice?: string; defaultModel?: string };
  instanceName?: string;
  workerModel?: { enabled?: boolean; defaultTier?: string };
  userControls?: Record<string, unknown>;
};
