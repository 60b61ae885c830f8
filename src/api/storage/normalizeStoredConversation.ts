import type { Conversation } from '@/core/conversations/types';
import { readStoredMessages } from '@/core/messages/readStoredMessages';
import { readModel } from '@/core/models/readModels';
import { asRecord, asText, finiteNumber, textsIn, type UnknownRecord } from '@/core/values/narrow';

const DEFAULT_TEMPERATURE = 1;

/** The stored document with every field set that screens rely on. Its other fields stay as they are. */
export function normalizeStoredConversation(stored: UnknownRecord, requestedId: string): Conversation {
  const now = new Date().toISOString();
  const model = asRecord(stored.model ?? stored.selectedModel);
  const temperature = finiteNumber(stored.temperature) ?? finiteNumber(stored.selectedTemperature);
  return {
    ...stored,
    id: asText(stored.id) || requestedId,
    title: asText(stored.title) ?? '',
    messages: readStoredMessages(stored.messages),
    model: model && readModel(model),
    prompt: asText(stored.prompt) ?? '',
    temperature: temperature ?? DEFAULT_TEMPERATURE,
    ...(temperature === undefined ? { temperatureIsDefault: true } : {}),
    folderId: typeof stored.folderId === 'number' ? String(stored.folderId) : (asText(stored.folderId) ?? null),
    owner: asText(stored.owner) ?? '',
    pseudonymization: stored.pseudonymization === true,
    encryption: stored.encryption !== false,
    saved: stored.saved !== false,
    plugins: textsIn(stored.plugins),
    last_modified_timestamp: asText(stored.last_modified_timestamp) ?? now,
    creation_timestamp: asText(stored.creation_timestamp) ?? now,
  };
}
