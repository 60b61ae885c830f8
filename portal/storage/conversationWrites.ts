import { randomUUID } from 'node:crypto';
import { Refusal } from '../http/reply.ts';
import { isoNow, NO_FOLDER, omit, recordOrEmpty, type JsonRecord } from '../values.ts';
import type { AccountData } from './AccountData.ts';
import { findDialogFault, isConversation, type Conversation } from './dialogTree.ts';

export function requireConversation(data: AccountData, id: string): Conversation {
  const conversation = data.conversations.get(id);
  if (!conversation) throw new Refusal(404, 'Conversation not found');
  return conversation;
}

export function createConversation(data: AccountData, fields: JsonRecord, id: string = randomUUID()): Conversation {
  const now = isoNow();
  const defaults = { title: '', dialogFolder: NO_FOLDER, creation_timestamp: now, last_modified_timestamp: now };
  return replaceConversation(data, id, { ...defaults, ...fields });
}

export function replaceConversation(data: AccountData, id: string, fields: JsonRecord): Conversation {
  refuseFields(fields, ['owner_id']);
  const conversation = { ...fields, id };
  if (!isConversation(conversation)) {
    throw new Refusal(400, 'Invalid conversation', { details: findDialogFault(fields.dialog) });
  }
  return data.saveConversation(conversation);
}

export function patchConversation(data: AccountData, stored: Conversation, changes: JsonRecord): Conversation {
  refuseFields(changes, ['owner_id', 'dialog', 'messages']);
  if ('title' in changes && typeof changes.title !== 'string') throw new Refusal(400, '"title" must be a text');

  const patched: Conversation = {
    ...stored,
    last_modified_timestamp: isoNow(),
    ...omit(changes, ['id', 'folderId']),
  };
  if ('folderId' in changes) patched.dialogFolder = changes.folderId || NO_FOLDER;
  if ('metadata' in changes) {
    patched.metadata = { ...recordOrEmpty(stored.metadata), ...recordOrEmpty(changes.metadata) };
  }
  if (changes.draft === null) delete patched.draft;
  return data.saveConversation(patched);
}

function refuseFields(body: JsonRecord, fields: string[]): void {
  const unsupportedFields = fields.filter((field) => field in body);
  if (unsupportedFields.length > 0) throw new Refusal(400, 'These fields cannot be written', { unsupportedFields });
}
