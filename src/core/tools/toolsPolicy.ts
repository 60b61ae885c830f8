import type { EffectiveToolChannels, ToolsPolicy } from './types';

/** Office generation and diagrams are not counted. */
export function countActiveToolChannels(channels: EffectiveToolChannels): number {
  return [
    channels.ragPluginIds.length > 0,
    channels.memory,
    channels.knowledgebase,
    channels.fileRetrieval,
    channels.mediaToolIds.length > 0,
    channels.webResearch,
    channels.multitask,
    channels.mcp,
    channels.externalFiles,
  ].filter(Boolean).length;
}

/** Diagrams alone leave the policy at "none". */
export function computeToolsPolicy(channels: EffectiveToolChannels): ToolsPolicy {
  return countActiveToolChannels(channels) > 0 || channels.officeGeneration ? 'normal' : 'none';
}

export function isToolsPolicyNone(policy: ToolsPolicy | undefined): boolean {
  return policy === 'none';
}
