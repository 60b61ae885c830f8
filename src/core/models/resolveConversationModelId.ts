import type { ChatMessage } from '@/core/messages/types';
import { trimmedText } from '@/core/values/narrow';
import { AUTO_MODEL_ID, isAutoModel } from './autoModel';
import { isKnownCatalogModel } from './modelCatalog';
import { fallbackModelID } from './modelIds';
import type { ModelEntry } from './types';

type ModelChoiceMessage = Pick<ChatMessage, 'role' | 'metadata'>;

type ConversationModelInput = {
  conversation?: {
    title?: string;
    messages?: readonly ModelChoiceMessage[];
    model?: Partial<Pick<ModelEntry, 'id' | 'name'>>;
  } | null;
  catalog: readonly ModelEntry[];
  defaultModelId?: string | null;
};

function lastChosenModelId(messages: readonly ModelChoiceMessage[]): string | undefined {
  for (let index = messages.length - 1; index >= 0; index--) {
    const modelId = trimmedText(messages[index]?.metadata?.modelId);
    if (messages[index]?.role === 'user' && modelId) return modelId;
  }
  return undefined;
}

/** The model that a conversation goes on with. Undefined tells the caller to keep its current choice. */
export function resolveConversationModelId({
  conversation,
  catalog,
  defaultModelId,
}: ConversationModelInput): string | undefined {
  const fallback = defaultModelId || (catalog[0]?.id ?? AUTO_MODEL_ID);
  if (!conversation) return fallback;

  const { title, model } = conversation;
  const messages = conversation.messages ?? [];
  const known = [lastChosenModelId(messages), model?.id].find((id) => id && isKnownCatalogModel(id, catalog));
  if (known) return known;

  const isUntouched = messages.length === 0 && title?.trim().toLowerCase() === 'new conversation';
  if (isUntouched && !model?.id) return undefined;
  return model?.id && model.name ? model.id : fallback;
}

/** A chat that Auto answered through the fallback model must not switch the selection away from Auto. */
export function shouldBlockNonUserFallbackFromAutoModel(
  candidateId: string | null | undefined,
  currentId: string | null | undefined,
  chosenByUser: boolean,
): boolean {
  return candidateId === fallbackModelID && isAutoModel(currentId) && !chosenByUser;
}
