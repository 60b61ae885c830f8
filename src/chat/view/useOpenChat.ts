import { useConversation, useModels, usePublicConfig, useSettings } from '@/api/sharedQueries';
import { useChatEntries } from '@/chat/state/chatEntries';
import { useScreenState } from '@/chat/state/screenState';
import { sendFlowOf, useSendFlows } from '@/chat/state/sendFlows';
import { chatKey } from '@/chat/state/visit';
import { useChatStreaming } from '@/chat/turn/useChatStreaming';
import { resolveDisplayedMediaTools } from '@/core/chat-turn/mediaToolSwitches';
import type { ChatMessage } from '@/core/messages/types';
import { chooseModel, wishesOfChat } from '@/core/models/chooseModel';
import type { ModelEntry } from '@/core/models/types';
import { UNREAD_SETTINGS } from '@/core/tools/toolAccess';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { useAppStore } from '@/state/useAppStore';
import { usePluginsCatalog } from '@/tools/usePluginsCatalog';
import { useToolAccess } from '@/tools/useToolAccess';
import type { Loaded } from '@/ui/feedback/LoadedView';

const NO_MESSAGES: ChatMessage[] = [];
const NO_PLUGINS: PluginCatalogEntry[] = [];
const NO_MODELS: ModelEntry[] = [];

export type OpenChat = ReturnType<typeof useOpenChat>;

/** The parts that a browser loads after the composer. */
export type ChatParts = Loaded<typeof import('@/chat/chatParts')>;

/** Returns what the screen's parts render of the open chat. None of it changes with a keystroke or a streamed word. */
export function useOpenChat() {
  const conversationId = useAppStore((state) => state.activeConversationId);
  const picked = useAppStore((state) => state.pickedModelId);
  const entry = useChatEntries((entries) => (conversationId ? entries[conversationId] : undefined));
  const sendFlow = useSendFlows((flows) => sendFlowOf(conversationId, flows));
  const stagedMediaTools = useScreenState((state) => state.mediaGenerationToolsOverride);
  const isStreaming = useChatStreaming((turn) => turn.isStreaming && turn.streamingConversationId === conversationId);

  const { data: conversation, error: loadError, isLoading, refetch } = useConversation(conversationId);
  const { data: catalog = NO_MODELS } = useModels();
  const { data: account, isFetched: hasAccount } = useSettings();
  const { data: config, isFetched: hasConfig } = usePublicConfig();
  const { chatView } = useChatSettings(chatKey(conversationId));
  const { data: plugins = NO_PLUGINS } = usePluginsCatalog();
  const tools = useToolAccess(account ?? (hasAccount ? UNREAD_SETTINGS : undefined));

  const messages = entry?.messages ?? conversation?.messages ?? NO_MESSAGES;
  const defaults = { account, portalDefault: config?.defaultModel };
  const own = wishesOfChat(messages, conversation?.model?.id);
  const hasOwnModel = [picked, own.asked, own.stored].some(Boolean);
  const isModelKnown = hasOwnModel || (hasAccount && hasConfig && (!conversationId || conversation !== undefined));

  return {
    conversationId,
    conversation,
    isLoading,
    loadError,
    reload: refetch,
    entry,
    messages,
    isStreaming,
    sendFlow,
    chatView,
    account,
    catalog,
    plugins,
    tools,
    defaultModelId: chooseModel(defaults, catalog).id,
    /** The model of the next message. Missing until it is known. */
    displayedModel: isModelKnown ? chooseModel({ ...defaults, ...own, picked }, catalog).entry : undefined,
    displayedToolIds: resolveDisplayedMediaTools({
      unsaved: conversationId ? entry?.unsavedMediaTools : stagedMediaTools,
      conversation,
      settings: account,
      imageStudioEnabled: config?.imageStudio?.enabled,
    }),
  };
}
