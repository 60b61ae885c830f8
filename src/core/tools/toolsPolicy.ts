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

/** @public */
export function isPastedReferenceToolActiveForTurn(toolsOff: boolean, pastedReferenceCount: number): boolean {
  return !toolsOff && pastedReferenceCount > 0;
}

/** @public */
export function isKnowledgebaseAutoToolActiveForTurn(toolsOff: boolean, knowledgebaseAuto: boolean): boolean {
  return !toolsOff && knowledgebaseAuto;
}

/** @public */
export function isEmailPrefillActiveForTurn(toolsOff: boolean, attachedEmailCount: number): boolean {
  return !toolsOff && attachedEmailCount > 0;
}

/** @public */
export function resolveEmailPrefillAction(role: string, text: string, strip: boolean): 'strip' | 'execute' | 'none' {
  if (role !== 'assistant' || !text.includes('tool_name: email')) return 'none';
  return strip ? 'strip' : 'execute';
}
