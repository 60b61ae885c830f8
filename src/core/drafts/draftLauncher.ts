import type { Conversation } from '@/core/conversations/types';
import { asList, asRecord, asText, isRecord, nonBlankText } from '@/core/values/narrow';
import type { DraftLauncher, LauncherModel } from './types';

type LauncherInput = { [Field in keyof DraftLauncher]?: unknown };
type LauncherFields = { multiModelEnabled?: boolean; activeModels?: LauncherModel[] };

export function slimModelsForDraftLauncher(models: unknown): LauncherModel[] {
  return asList(models).flatMap((model) => {
    const id = asText(asRecord(model)?.id);
    const name = asText(asRecord(model)?.name);
    return id && name ? { id, name } : [];
  });
}

export function buildDraftLauncher(input: LauncherInput | null | undefined): DraftLauncher | undefined {
  const chatMode = asText(input?.chatMode);
  if (!input || !chatMode || chatMode === 'single') return undefined;
  if (chatMode === 'heavy' && input.heavyConfig) return { chatMode, heavyConfig: input.heavyConfig };
  if (chatMode !== 'multi') return { chatMode };

  const activeModels = slimModelsForDraftLauncher(input.activeModels);
  const composerModelId = nonBlankText(input.composerModelId);
  return {
    chatMode,
    ...(activeModels.length > 0 && { activeModels }),
    ...(input.composerEnabled === true && { composerEnabled: true }),
    ...(composerModelId && { composerModelId }),
  };
}

export function normalizeDraftLauncher(value: unknown): DraftLauncher | undefined {
  const isKnown = isRecord(value) && (value.chatMode === 'multi' || value.chatMode === 'heavy');
  return isKnown ? buildDraftLauncher(value) : undefined;
}

/** The two launch modes exclude each other, so applying one clears the fields of the other. */
export function applyDraftLauncherToConversation<Chat extends Partial<Conversation>>(
  conversation: Chat,
  launcherValue: unknown,
): Chat & LauncherFields {
  const launcher = normalizeDraftLauncher(launcherValue);
  if (!launcher) return conversation;

  const { chatMode, activeModels, heavyConfig } = launcher;
  const launched: Chat & LauncherFields = { ...conversation, multiModelEnabled: chatMode === 'multi', activeModels };
  if (!activeModels) delete launched.activeModels;
  if (chatMode === 'heavy') {
    const metadata = conversation.metadata ?? { source: 'user' };
    return { ...launched, metadata: heavyConfig ? { ...metadata, heavyConfig } : metadata };
  }
  if (!conversation.metadata) return launched;
  const { heavyConfig: _heavyConfig, ...metadata } = conversation.metadata;
  return { ...launched, metadata };
}
