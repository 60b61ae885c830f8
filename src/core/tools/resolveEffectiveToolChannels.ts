import type { MentionItem } from '@/core/mentions/types';
import type { SettingsDocument } from '@/core/settings/types';
import { deduplicateRagPluginsAgainstBuiltIns, resolveWebPluginsFromKnowledge } from './builtInChannels';
import {
  applyConversationAttachmentFileRetrievalOverride,
  applyMentionOverridesToChannels,
  resolveMentionToolOverrides,
  type MentionContextResult,
} from './channelOverrides';
import type { MediaGenerationFlags } from './mediaToolIds';
import { OFFICE_RAG_PLUGIN_ID, OFFICE_RAG_PLUGIN_IDS, dedupePluginIds } from './pluginIds';
import { stripInternetToolsForLocalPrivacy } from './privacyFilters';
import { areToolsOff } from './toolAccess';
import { computeToolsPolicy } from './toolsPolicy';
import { resolveMediaGenerationToolsForSend } from './turnMediaTools';
import type { EffectiveToolChannels, ToolAccess } from './types';

export type ToolChannelInputs = {
  toolAccess: ToolAccess;
  settings?: SettingsDocument | null;
  /** The conversation's own plugins. They are sent even when pinned off, so don't put detected ids here. */
  conversationPlugins?: readonly string[];
  alwaysOnPluginIdsOverride?: readonly string[];
  pinnedOffPluginIdsOverride?: readonly string[];
  autoDetectedPluginIds?: readonly string[];
  explicitPluginId?: string | null;
  attachedEmailIds?: readonly unknown[];
  webSearchEnabled?: boolean;
  webGetEnabled?: boolean;
  knowledgeGrounding?: boolean;
  knowledgebaseAuto?: boolean;
  memoryMode?: string;
  conversationMediaGenerationTools?: string[] | null;
  mediaGenerationFlags?: MediaGenerationFlags;
  imageStudioEnabled?: boolean;
  conversationMcpTools?: readonly unknown[];
  subAgentMode?: string;
  multitaskFeatureEnabled?: boolean;
  officeGenerationFeatureEnabled?: boolean;
  externalFilesFeatureEnabled?: boolean;
  mentions?: readonly MentionItem[];
  mentionContextResult?: MentionContextResult;
  conversationAttachmentCount?: number;
  privacyLevel?: string;
};

/** The field order is the one that goes over the wire. */
function closedChannels(): EffectiveToolChannels {
  return {
    ragPluginIds: [],
    memory: false,
    knowledgebase: false,
    fileRetrieval: false,
    mediaToolIds: [],
    webResearch: false,
    multitask: false,
    mcp: false,
    officeGeneration: false,
    externalFiles: false,
    diagrams: false,
    toolsPolicy: 'none',
    overrides: [],
    suppressedAutoDetections: [],
  };
}

function isMemoryWanted({ memoryMode, settings }: ToolChannelInputs): boolean {
  if (memoryMode === 'disabled') return false;
  return memoryMode === 'enabled' || settings?.memoryDefaultEnabled !== false;
}

function resolveInternalChannels(inputs: ToolChannelInputs): Partial<EffectiveToolChannels> {
  const allowed = inputs.toolAccess.internal;
  const { videoEnabled, musicEnabled } = inputs.mediaGenerationFlags ?? {};
  const usesSubAgents = Boolean(inputs.subAgentMode) && inputs.subAgentMode !== 'off';
  return {
    memory: allowed.memory && isMemoryWanted(inputs),
    knowledgebase: allowed.knowledgebase && Boolean(inputs.knowledgebaseAuto),
    fileRetrieval: allowed.fileRetrieval,
    mediaToolIds: resolveMediaGenerationToolsForSend(
      inputs.conversationMediaGenerationTools,
      allowed.mediaGeneration,
      inputs.settings,
      inputs.imageStudioEnabled !== false,
      { videoEnabled, musicEnabled },
    ),
    webResearch: Boolean(inputs.knowledgeGrounding),
    multitask: allowed.multitask && inputs.multitaskFeatureEnabled !== false && usesSubAgents,
    mcp: allowed.mcp && Boolean(inputs.conversationMcpTools?.length),
    officeGeneration: allowed.officeGeneration && inputs.officeGenerationFeatureEnabled !== false,
    externalFiles: allowed.externalFiles || inputs.externalFilesFeatureEnabled === true,
    diagrams: allowed.diagrams,
  };
}

function gatherPlugins(inputs: ToolChannelInputs, pinnedOff: ReadonlySet<string>): string[] {
  const alwaysOn = inputs.alwaysOnPluginIdsOverride ?? inputs.toolAccess.extensions.alwaysOnPluginIds;
  return dedupePluginIds([
    ...(inputs.conversationPlugins ?? []),
    ...[...alwaysOn, ...(inputs.autoDetectedPluginIds ?? [])].filter((id) => !pinnedOff.has(id)),
    ...(inputs.explicitPluginId ? [inputs.explicitPluginId] : []),
    ...resolveWebPluginsFromKnowledge({
      knowledgeGroundingEnabled: Boolean(inputs.knowledgeGrounding),
      pluginModeIsAuto: true,
      webSearchEnabled: inputs.webSearchEnabled !== false && !pinnedOff.has('websearch'),
      webGetEnabled: inputs.webGetEnabled !== false && !pinnedOff.has('webget'),
    }),
    ...(inputs.attachedEmailIds?.length ? ['email'] : []),
  ]);
}

/** Unlike a pin, a switch that is off also removes what the conversation itself holds. */
function withoutSwitchedOffPlugins(ids: string[], inputs: ToolChannelInputs): string[] {
  const switchedOff = [
    ...(inputs.webSearchEnabled === false ? ['websearch', 'simple-websearch'] : []),
    ...(inputs.webGetEnabled === false ? ['webget'] : []),
    ...(inputs.knowledgeGrounding ? [] : ['grounding']),
  ];
  return ids.filter((id) => !switchedOff.includes(id));
}

function withoutPluginsCoveredByChannels(ids: string[], channels: EffectiveToolChannels): string[] {
  const remaining = deduplicateRagPluginsAgainstBuiltIns(ids, channels);
  if (!channels.officeGeneration) return remaining;
  return [...remaining.filter((id) => !OFFICE_RAG_PLUGIN_IDS.has(id)), OFFICE_RAG_PLUGIN_ID];
}

function openAllowedChannels(inputs: ToolChannelInputs): EffectiveToolChannels {
  const pinnedOff = new Set(inputs.pinnedOffPluginIdsOverride ?? inputs.toolAccess.extensions.pinnedOffPluginIds);
  const channels = { ...closedChannels(), ...resolveInternalChannels(inputs) };
  const plugins = withoutSwitchedOffPlugins(gatherPlugins(inputs, pinnedOff), inputs);
  channels.ragPluginIds = withoutPluginsCoveredByChannels(plugins, channels);
  channels.suppressedAutoDetections = (inputs.autoDetectedPluginIds ?? [])
    .filter((id) => pinnedOff.has(id))
    .map((id) => ({ id, reason: 'Detected for this turn, but pinned off' }));
  return channels;
}

/** The policy stays as it was computed before. */
function withPrivacyLevel(channels: EffectiveToolChannels, privacyLevel: string | undefined): EffectiveToolChannels {
  const { ragPluginIds, knowledgeGrounding } = stripInternetToolsForLocalPrivacy({
    privacyLevel,
    ragPluginIds: channels.ragPluginIds,
    knowledgeGrounding: channels.webResearch,
  });
  if (knowledgeGrounding) return { ...channels, ragPluginIds };
  return { ...channels, webResearch: false, ragPluginIds: ragPluginIds.filter((id) => id !== 'grounding') };
}

/** The tools of one turn: what the account allows, plus what mentions and attached files force open. */
export function resolveEffectiveToolChannels(inputs: ToolChannelInputs): EffectiveToolChannels {
  const toolsOff = areToolsOff(inputs.toolAccess);
  const channels = toolsOff ? closedChannels() : openAllowedChannels(inputs);

  const context = inputs.mentionContextResult;
  applyMentionOverridesToChannels(channels, resolveMentionToolOverrides(inputs.mentions, context), context);
  channels.toolsPolicy = computeToolsPolicy(channels);
  applyConversationAttachmentFileRetrievalOverride(channels, inputs.conversationAttachmentCount);

  return toolsOff ? channels : withPrivacyLevel(channels, inputs.privacyLevel);
}
