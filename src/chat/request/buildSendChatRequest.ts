import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { entryOf } from '@/chat/state/chatEntries';
import { accountSettings, publicConfig } from '@/chat/state/portalData';
import { pluginSelectionOf } from '@/core/chat-settings/hydrateChatSettings';
import { appendMediaToolInstructionsToPrompt } from '@/core/chat-turn/mediaToolPrompt';
import { planTurnPlugins, type TurnPluginPlan } from '@/core/chat-turn/planTurnPlugins';
import type { ChatSendRequest } from '@/core/chat-turn/requestTypes';
import { resolveTurnKnowledge } from '@/core/chat-turn/resolveTurnKnowledge';
import { settingsToChatRequest, type TurnBasics } from '@/core/chat-turn/settingsToChatRequest';
import { systemPromptFor } from '@/core/chat-turn/systemPromptFor';
import type { BranchContext, ChatOperation } from '@/core/dialog/types';
import { readStoredMentions } from '@/core/mentions/composerMentions';
import type { SettingsDocument } from '@/core/settings/types';
import { resolveEffectiveToolChannels } from '@/core/tools/resolveEffectiveToolChannels';
import { resolveToolAccessFromSettings } from '@/core/tools/toolAccess';
import { isToolsPolicyNone } from '@/core/tools/toolsPolicy';
import type { DetectedPlugin, PluginCatalogEntry, WebToolToggles } from '@/core/tools/types';
import { asRecord } from '@/core/values/narrow';
import { chatSettingsInForce } from '@/state/chat-settings/watchOpenChatSettings';
import { detectPluginsWithReasons } from '@/tools/pluginDetection';
import { withUnsavedToolAccess } from '@/tools/useToolAccess';
import { currentWebToolToggles } from '@/tools/webToolToggles';
import { getExpandedSelectedGroundingSources } from './groundingSelection';

type PluginDetection = { candidateIds: readonly string[]; result: Promise<DetectedPlugin[]> };

export type BuildSendChatRequestArgs = TurnBasics & {
  globalSettings: SettingsDocument | null | undefined;
  pluginCatalog: readonly PluginCatalogEntry[];
  groundingSourceIds: readonly string[];
  /** These are counted in place of the message's own files, even when the list is empty. */
  pendingFiles?: readonly unknown[];
  skipPluginDetect?: boolean;
  /** Used in place of a new detection when it was offered the same plugins. */
  earlyDetection?: PluginDetection;
  operation?: ChatOperation;
  /** Each key replaces the one derived from `conversation`; a missing key leaves that one. */
  branchContextOverride?: BranchContext;
  webToolToggles?: Partial<WebToolToggles>;
  imageStudioEnabled: boolean;
  /** Wins over the conversation's and the account's media tools; an empty list sends none. */
  mediaGenerationToolsOverride?: string[] | null;
};

type TurnFields = Pick<BuildSendChatRequestArgs, 'conversationId' | 'conversation' | 'model' | 'userMessage'>;

async function currentSettingsAndCatalogs({ conversationId, model }: TurnFields) {
  const [groundingSourceIds, webToolToggles] = await Promise.all([
    getExpandedSelectedGroundingSources(),
    currentWebToolToggles(),
  ]);
  return {
    settings: chatSettingsInForce(conversationId),
    wasExistingConversation: true,
    systemPrompt: systemPromptFor(model),
    globalSettings: withUnsavedToolAccess(accountSettings()),
    pluginCatalog: queryClient.getQueryData<PluginCatalogEntry[]>(queryKeys.pluginsCatalog) ?? [],
    groundingSourceIds,
    webToolToggles,
    imageStudioEnabled: publicConfig()?.imageStudio?.enabled !== false,
    // A new chat's list waits behind its own first turn, so the stored conversation doesn't have it yet.
    mediaGenerationToolsOverride: entryOf(conversationId)?.unsavedMediaTools,
  };
}

function planPlugins({ globalSettings, settings, conversation, pluginCatalog }: BuildSendChatRequestArgs) {
  return planTurnPlugins({
    toolAccess: resolveToolAccessFromSettings(globalSettings),
    // What was just read tells of other devices' changes, too.
    selection: conversation ? pluginSelectionOf(conversation) : settings.plugins,
    pluginCatalog,
  });
}

function detectPlugins(args: BuildSendChatRequestArgs, plan: TurnPluginPlan): PluginDetection | undefined {
  if (!plan.allowsDetection || args.skipPluginDetect) return undefined;
  const candidateIds = plan.detectionCandidateIds;
  if (args.earlyDetection?.candidateIds.join() === candidateIds.join()) return args.earlyDetection;
  return { candidateIds, result: detectPluginsWithReasons(args.userMessage.content, candidateIds) };
}

/** Starts the detection from the cached conversation, so that it runs beside the reads of the stored one. */
export async function beginPluginDetection(turn: TurnFields): Promise<PluginDetection | undefined> {
  const args: BuildSendChatRequestArgs = { ...(await currentSettingsAndCatalogs(turn)), ...turn };
  return detectPlugins(args, planPlugins(args));
}

/**
 * Builds the request of a send or a regenerate. What `turn` leaves out is read from the stores and the cache.
 * Its only side effect is the plugin detection, which never fails and never takes long.
 */
export async function buildSendChatRequest(
  turn: TurnFields & Partial<BuildSendChatRequestArgs>,
): Promise<ChatSendRequest> {
  const args: BuildSendChatRequestArgs = { ...(await currentSettingsAndCatalogs(turn)), ...turn };
  const { settings, model, userMessage, conversation, globalSettings } = args;
  const toolAccess = resolveToolAccessFromSettings(globalSettings);
  const attachmentCount = (args.pendingFiles ?? userMessage.files ?? []).length;

  const knowledge = resolveTurnKnowledge({
    toggles: settings.knowledgeContext,
    globalSettings,
    groundingSourceIds: args.groundingSourceIds,
    userMessage,
    attachmentCount,
  });
  const { knowledgeContext, knowledgeGrounding } = knowledge;

  const plugins = planPlugins(args);
  const autoDetectedPlugins = (await detectPlugins(args, plugins)?.result) ?? [];

  const channels = resolveEffectiveToolChannels({
    toolAccess,
    settings: globalSettings,
    // Detected plugins are passed separately: among the conversation's own, one that is pinned off would get through.
    conversationPlugins: plugins.baselineIds,
    autoDetectedPluginIds: autoDetectedPlugins.map(({ id }) => id),
    conversationMediaGenerationTools: args.mediaGenerationToolsOverride ?? conversation?.mediaGenerationTools,
    conversationMcpTools: conversation?.mcpTools,
    memoryMode: conversation?.memoryMode,
    // The context of a stored message may lack any of its parts.
    knowledgebaseAuto: Boolean(asRecord(knowledgeContext.knowledgebase)?.auto),
    knowledgeGrounding,
    attachedEmailIds: userMessage.attachedEmailIds,
    mentions: readStoredMentions(userMessage.mentions),
    conversationAttachmentCount: attachmentCount,
    webSearchEnabled: args.webToolToggles?.webSearch,
    webGetEnabled: args.webToolToggles?.webGet,
    imageStudioEnabled: args.imageStudioEnabled,
  });

  const request = settingsToChatRequest({
    ...args,
    ...knowledge,
    userMessage: { ...userMessage, knowledgeContext, knowledgeGrounding },
    systemPrompt: appendMediaToolInstructionsToPrompt({
      systemPrompt: args.systemPrompt,
      mediaToolIds: channels.mediaToolIds,
      model,
      toolsPolicyNone: isToolsPolicyNone(channels.toolsPolicy),
    }),
    folderId: settings.folderId ?? conversation?.folderId,
    plugins: channels.ragPluginIds,
    orvaneMode: globalSettings?.orvaneMode ?? 'auto',
  });

  return {
    ...request,
    activePath: args.branchContextOverride?.activePath ?? request.activePath,
    activeDialogIndex: args.branchContextOverride?.activeDialogIndex ?? request.activeDialogIndex,
    operation: args.operation,
    effectiveToolChannels: channels,
    autoDetectedPlugins,
  };
}
