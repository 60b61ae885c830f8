import type { MentionItem } from '@/core/mentions/types';
import {
  applyMentionOverridesToChannels,
  resolveMentionToolOverrides,
  type MentionContextResult,
} from '@/core/tools/channelOverrides';
import {
  LIVE_WEB_RESEARCH_KEYWORDS,
  LIVE_WEB_RESEARCH_REQUEST_PATTERNS,
  normalizeForDetection,
} from '@/core/tools/liveWebResearch';
import { computeToolsPolicy } from '@/core/tools/toolsPolicy';
import type { EffectiveToolChannels } from '@/core/tools/types';

export function shouldInjectGroundingSuffix(input: {
  knowledgeGroundingEnabled: boolean;
  hasResearchPrefill: boolean;
  groundingServiceWillRun: boolean;
}): boolean {
  return input.knowledgeGroundingEnabled && (input.hasResearchPrefill || input.groundingServiceWillRun);
}

export function countActiveOfficeItems(input: {
  officeGenerationEnabled: boolean;
  mediaToolIds: readonly string[];
  emailPluginActive: boolean;
  externalFilesEnabled: boolean;
  nonWebRagPluginCount: number;
}): number {
  const switches = [input.officeGenerationEnabled, input.emailPluginActive, input.externalFilesEnabled];
  return switches.filter(Boolean).length + input.mediaToolIds.length + input.nonWebRagPluginCount;
}

export function isPastedReferenceToolActiveForTurn(toolsOff: boolean, pastedReferenceCount: number): boolean {
  return !toolsOff && pastedReferenceCount > 0;
}

export function isKnowledgebaseAutoToolActiveForTurn(toolsOff: boolean, knowledgebaseAuto: boolean): boolean {
  return !toolsOff && knowledgebaseAuto;
}

export function isEmailPrefillActiveForTurn(toolsOff: boolean, attachedEmailCount: number): boolean {
  return !toolsOff && attachedEmailCount > 0;
}

export function resolveEmailPrefillAction(role: string, text: string, strip: boolean): 'strip' | 'execute' | 'none' {
  if (role !== 'assistant' || !text.includes('tool_name: email')) return 'none';
  return strip ? 'strip' : 'execute';
}

/** A copy with the overrides of a context that was inlined later. The privacy filter doesn't run again. */
export function applyPostMentionContextToChannels(
  channels: EffectiveToolChannels,
  mentions: readonly MentionItem[] | null | undefined,
  context: MentionContextResult,
): EffectiveToolChannels {
  const next = { ...channels };
  applyMentionOverridesToChannels(next, resolveMentionToolOverrides(mentions, context), context);
  next.toolsPolicy = computeToolsPolicy(next);
  return next;
}

export function requestsLiveWebResearch(text: string): boolean {
  const normalized = normalizeForDetection(text);
  return (
    LIVE_WEB_RESEARCH_KEYWORDS.some((keyword) => normalized.includes(keyword)) ||
    // This runs on the original text, because two words on different lines don't form a request.
    LIVE_WEB_RESEARCH_REQUEST_PATTERNS.some((pattern) => pattern.test(text))
  );
}
