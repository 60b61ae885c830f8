import { readConversationTemperature } from '@/core/messages/messageInfoReaders';
import { AutoModelVirtual } from '@/core/models/autoModel';
import { asRecord, asText, finiteNumber, isRecord, textsIn, trimmedText } from '@/core/values/narrow';
import { normalizeFolderId } from './folderIds';
import type { Conversation } from './types';

function readFolderId(value: unknown): string | null {
  return typeof value === 'string' || typeof value === 'number' ? normalizeFolderId(String(value)) : null;
}

/** Turns a row of the index, as the server sent it, into a conversation without messages. */
export function normalizeConversationFromIndex(row: unknown): Conversation | undefined {
  if (!isRecord(row)) return undefined;
  const id = trimmedText(row.id);
  if (!id) return undefined;
  const created = asText(row.creation_timestamp) || asText(row.createTime) || new Date().toISOString();

  return {
    id,
    title: asText(row.title) ?? 'Untitled',
    messages: [],
    totalMessages: finiteNumber(row.messageCount),
    model: AutoModelVirtual,
    prompt: asText(row.prompt) ?? '',
    temperature: readConversationTemperature(row) ?? 1,
    folderId: readFolderId(row.folderId ?? row.dialogFolder),
    owner: asText(row.owner) ?? '',
    pseudonymization: row.pseudonymization === true,
    encryption: row.encryption !== false,
    saved: row.saved !== false,
    plugins: textsIn(row.plugins),
    creation_timestamp: created,
    last_modified_timestamp: asText(row.last_modified_timestamp) || asText(row.timestamp) || created,
    last_user_activity_timestamp: asText(row.last_user_activity_timestamp),
    metadata: asRecord(row.metadata),
  };
}
