import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { buildSendChatRequest, type BuildSendChatRequestArgs } from '@/chat/request/buildSendChatRequest';
import { getExpandedSelectedGroundingSources } from '@/chat/request/groundingSelection';
import { accountSettings, publicConfig } from '@/chat/state/portalData';
import { systemPromptFor } from '@/core/chat-turn/systemPromptFor';
import type { ChatSendRequest } from '@/core/chat-turn/requestTypes';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';

type TurnFields = Pick<
  BuildSendChatRequestArgs,
  | 'conversationId'
  | 'conversation'
  | 'model'
  | 'userMessage'
  | 'operation'
  | 'branchContextOverride'
  | 'skipPluginDetect'
>;

/** The request of a send or a regenerate, with the settings and catalogs as they are now. */
export async function buildTurnRequest(turn: TurnFields): Promise<ChatSendRequest> {
  return buildSendChatRequest({
    ...turn,
    settings: useChatSettingsStore.getState().get(turn.conversationId),
    wasExistingConversation: true,
    systemPrompt: systemPromptFor(turn.model),
    globalSettings: accountSettings(),
    pluginCatalog: queryClient.getQueryData<PluginCatalogEntry[]>(queryKeys.pluginsCatalog) ?? [],
    groundingSourceIds: await getExpandedSelectedGroundingSources(),
    imageStudioEnabled: publicConfig()?.imageStudio?.enabled !== false,
    // Nothing here runs an answer's media tool calls, so the model isn't offered any.
    mediaGenerationToolsOverride: [],
  });
}
