import type { ChatMessage, MessageMetadata } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import { asList, asRecord, asText } from '@/core/values/narrow';

/** A stored answer may name its model by id, by name or by both. */
export type AnsweringModel = Partial<ModelEntry>;

type AnswerMessage = Partial<Pick<ChatMessage, 'role' | 'modelId' | 'modelSettings' | 'metadata'>> & {
  model?: AnsweringModel;
};

type DisplayOptions = {
  isAwaitingContent?: boolean;
  isInFlightAssistant?: boolean;
  isTailAssistant?: boolean;
  streamingResolvedModel?: AnsweringModel | null;
  conversationModel?: AnsweringModel | null;
};

/** The model that the answer's own fields lead to, else the fallback. */
export function resolveAssistantMessageModel(
  message: AnswerMessage,
  catalog: readonly ModelEntry[],
  fallback?: AnsweringModel | null,
): AnsweringModel | undefined {
  if (message.role && message.role !== 'assistant') return undefined;
  if (message.model?.id || message.model?.name) return message.model;

  const listedBy = (field: 'id' | 'name', value: unknown) =>
    value ? catalog.find((model) => model[field] === value) : undefined;
  return (
    listedBy('id', message.modelId) ??
    listedBy('id', message.metadata?.finalRespondingModelId) ??
    listedBy('name', message.metadata?.finalRespondingModelName) ??
    listedBy('name', message.modelSettings?.name) ??
    fallback ??
    undefined
  );
}

/** Only the newest answer may borrow the current model: an older one may have come from another. */
export function resolveAssistantMessageModelForDisplay(
  message: AnswerMessage,
  catalog: readonly ModelEntry[],
  options: DisplayOptions = {},
): AnsweringModel | undefined {
  const isCurrent = options.isAwaitingContent || options.isInFlightAssistant || options.isTailAssistant;
  const fallback = isCurrent ? (options.streamingResolvedModel ?? options.conversationModel) : undefined;
  return resolveAssistantMessageModel(message, catalog, fallback);
}

/** Names the model that answered in place of the chosen one. */
export function getAssistantMessageFallbackNote(metadata?: MessageMetadata | null): string | undefined {
  const attempts = asList(metadata?.fallbackAttempts);
  if (attempts.length === 0) return undefined;

  const name = asText(metadata?.finalRespondingModelName) || asText(asRecord(attempts.at(-1))?.toModelName);
  return name ? `Re-routed via ${name}` : undefined;
}
