import type { Conversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';
import { MAX_OUTPUT_OPTIONS, VERBOSITY_OPTIONS, findOption } from '@/core/models/optionTables';
import { chatViewFromSimplifiedChatView, resolveEncryptionModeForHydrate } from '@/core/settings/chatModes';
import { knowledgeContextToMobileToggles } from '@/core/settings/knowledgeContext';
import type { ChatAiSettings, ChatPluginSelection, ChatSettings, ChatView } from '@/core/settings/types';
import { sanitizeStringArray } from '@/core/tools/toolAccess';
import { asRecord, asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { defaultChatSettings } from './chatSettings';
import { pickSetAiFields } from './conversationFields';

/*
 * Hydration runs on every change of the open conversation or of the account's settings. Folder, plugins and model
 * options come from the conversation each time. The rest of this file is about the choices that the conversation
 * doesn't hold, and that hydration must not reset.
 */

/** What the earlier hydrations of one chat have seen. */
export type HydrationNotes = {
  /** The last question. Its knowledge toggles are read once, so that a toggle flipped since then holds. */
  questionNodeId?: string;
};

export type HydrationSources = {
  conversation?: Conversation | null;
  orvaneMode?: string | null;
  simplifiedChatView?: unknown;
};

function asBoolean(value: unknown): boolean | undefined {
  return typeof value === 'boolean' ? value : undefined;
}

function readAiSettings(stored: UnknownRecord): ChatAiSettings {
  return pickSetAiFields({
    temperature: stored.temperatureIsDefault ? undefined : finiteNumber(stored.temperature),
    reasoningEffort: asText(stored.reasoningEffort),
    verbosity: findOption(VERBOSITY_OPTIONS, stored.verbosity)?.value,
    maxOutputMode: findOption(MAX_OUTPUT_OPTIONS, stored.maxOutputMode)?.value,
    fastMode: asBoolean(stored.fastMode),
    extendedCacheRetention: asBoolean(stored.extendedCacheRetention),
  });
}

export function pluginSelectionOf(conversation?: Conversation | null): ChatPluginSelection {
  const selectedIds = sanitizeStringArray(conversation?.plugins) ?? [];
  return conversation?.pluginSelection ?? { selectionMode: selectedIds.length > 0 ? 'manual' : 'auto', selectedIds };
}

function resolveChatView({ conversation, simplifiedChatView }: HydrationSources, held?: ChatView): ChatView {
  if (held && typeof simplifiedChatView !== 'boolean') return held;
  const own = conversation?.metadata?.chatView;
  return own === 'basic' || own === 'advanced' ? own : chatViewFromSimplifiedChatView(simplifiedChatView);
}

function carriesKnowledgeContext(question: ChatMessage | undefined): boolean {
  return asRecord(question?.knowledgeContext)?.version === 1;
}

export function hydrateChatSettings(
  sources: HydrationSources,
  held?: ChatSettings,
  notes: HydrationNotes = {},
): { settings: ChatSettings; notes: HydrationNotes } {
  const { conversation, orvaneMode } = sources;

  const question = conversation?.messages.findLast((message) => message.role === 'user');
  const isKnownQuestion = question?.nodeId !== undefined && question.nodeId === notes.questionNodeId;
  const readsToggles = carriesKnowledgeContext(question) && !isKnownQuestion;

  const metadata = conversation?.metadata;
  const hasOwnMode = Boolean(metadata?.encryptionMode ?? metadata?.orvaneMode);
  const heldMode = hasOwnMode ? undefined : held?.encryptionMode;

  return {
    settings: {
      chatView: resolveChatView(sources, held?.chatView),
      folderId: conversation?.folderId ?? null,
      encryptionMode: heldMode ?? resolveEncryptionModeForHydrate(metadata, orvaneMode),
      knowledgeContext: readsToggles
        ? knowledgeContextToMobileToggles(question?.knowledgeContext)
        : (held ?? defaultChatSettings()).knowledgeContext,
      plugins: pluginSelectionOf(conversation),
      ai: readAiSettings(conversation ?? {}),
    },
    notes: { questionNodeId: question?.nodeId ?? notes.questionNodeId },
  };
}
