import type { Conversation } from '@/core/conversations/types';
import { resolveBranchContextForSend } from '@/core/dialog/branching/branchContext';
import type { ChatMessage } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import { encryptionModeToBoolean } from '@/core/settings/chatModes';
import type { ChatSettings } from '@/core/settings/types';
import type { ChatSendRequest } from './requestTypes';

export type TurnBasics = {
  settings: ChatSettings;
  model: ModelEntry;
  userMessage: ChatMessage;
  conversationId: string;
  wasExistingConversation: boolean;
  systemPrompt: string;
  conversation?: Conversation | null;
};

export type SettingsToChatRequestArgs = TurnBasics &
  Pick<
    ChatSendRequest,
    | 'folderId'
    | 'plugins'
    | 'knowledgeGrounding'
    | 'groundingUserInitiated'
    | 'orvaneMode'
    | 'knowledgeContext'
    | 'groundingSources'
  >;

const FALLBACK_TEMPERATURE = 0.7;

export function settingsToChatRequest(args: SettingsToChatRequestArgs): ChatSendRequest {
  const { settings, model, conversation } = args;
  return {
    conversationId: args.conversationId,
    messages: [args.userMessage],
    model,
    prompt: args.systemPrompt,
    temperature: settings.ai.temperature ?? model.defaultTemperature ?? FALLBACK_TEMPERATURE,
    encryption: encryptionModeToBoolean(settings.encryptionMode),
    reasoningEffort: settings.ai.reasoningEffort,
    verbosity: settings.ai.verbosity,
    maxOutputMode: settings.ai.maxOutputMode,
    fastMode: settings.ai.fastMode === true,
    hasPersistedRecord: args.wasExistingConversation,
    folderId: args.folderId ?? settings.folderId ?? null,
    plugins: args.plugins ?? [],
    knowledgeGrounding: args.knowledgeGrounding ?? false,
    groundingUserInitiated: args.groundingUserInitiated,
    orvaneMode: args.orvaneMode,
    knowledgeContext: args.knowledgeContext,
    groundingSources: args.groundingSources,
    ...resolveBranchContextForSend(conversation),
  };
}
