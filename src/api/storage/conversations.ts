import { deletedOrGone } from '@/api/client/ApiError';
import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { requireDocument } from '@/api/client/responseBody';
import { fetchStreamingStatus } from '@/api/streaming/chatEndpoints';
import { MOBILE_NIL_FOLDER_ID } from '@/core/conversations/folderIds';
import type { Conversation } from '@/core/conversations/types';
import { runBranchSwitch } from '@/core/dialog/branching/branchSwitch';
import { stripOwnerIdFromRawDialog } from '@/core/dialog/stripOwnerIdFromRawDialog';
import type { BranchChange, RawDialog } from '@/core/dialog/types';
import { asRecord, asText, type UnknownRecord } from '@/core/values/narrow';
import { withChosenPlugins } from './chosenPlugins';
import { AnswerUnderWayError, queueConversationWrite } from './conversationWrites';
import { normalizeStoredConversation } from './normalizeStoredConversation';

const DIALOGS_PATH = '/api/storage?type=dialog';

function dialogPath(id: string): string {
  return `${DIALOGS_PATH}&id=${encodeURIComponent(id)}`;
}

async function readConversation(id: string, signal?: AbortSignal): Promise<Conversation> {
  const answer = await apiRequest(dialogPath(id), { signal });
  return normalizeStoredConversation(requireDocument(answer, 'the conversation'), id);
}

/** The conversation in flat form: its active path as a list of messages. */
export function fetchConversation(id: string, signal?: AbortSignal): Promise<Conversation> {
  return withChosenPlugins(id, readConversation(id, signal));
}

/** The conversation as it is stored, with all its branches. */
export async function fetchRawDialog(id: string): Promise<RawDialog> {
  const answer = await apiRequest(`${dialogPath(id)}&raw=true`);
  const stored = requireDocument(answer, 'the conversation');
  return { ...stored, id: asText(stored.id) ?? id };
}

/** Reads the document for a change that is put back whole, which only `queueDialogWrite` may do. */
export async function fetchRawDialogForWrite(id: string): Promise<RawDialog> {
  const stored = await fetchRawDialog(id);
  const isProcessing = asRecord(stored.metadata)?.llm_state === 'processing';
  // "processing" alone proves nothing: after a server's restart during an answer, the document says so for ever. So the
  // status decides. The server keeps that for a minute after an answer's end, and by then the answer is stored.
  if (isProcessing && (await fetchStreamingStatus(id))) throw new AnswerUnderWayError();
  return stored;
}

export async function putRawDialog(id: string, dialog: RawDialog): Promise<void> {
  const body = stripOwnerIdFromRawDialog({ ...dialog, id: dialog.id || id });
  await sendJson('PUT', dialogPath(id), body);
}

/** Stores which branch is active and returns the conversation as it reads afterwards. */
export function saveBranchSwitch(id: string, selection: BranchChange): Promise<Conversation> {
  return runBranchSwitch(id, selection, {
    loadRawDialog: fetchRawDialogForWrite,
    putRawDialog,
    loadConversation: fetchConversation,
  });
}

/** An empty conversation for a new chat's first turn to go into. */
export async function createConversationShell(title = 'New Conversation'): Promise<{ id: string }> {
  const now = new Date().toISOString();
  const shell = {
    dialogFolder: MOBILE_NIL_FOLDER_ID,
    title,
    last_modified_timestamp: now,
    creation_timestamp: now,
    dialog: [],
    metadata: { source: 'user', llm_state: 'created' },
  };
  const answer = await sendJson('POST', DIALOGS_PATH, shell);
  const id = asText(asRecord(answer)?.id);
  if (!id) throw new Error('Server did not return a conversation id');
  return { id };
}

/** Waits for the conversation's earlier writes, and has a time limit. */
export function patchConversation(id: string, fields: UnknownRecord): Promise<unknown> {
  const { temperatureIsDefault: _clientMark, ...storedFields } = fields;
  return queueConversationWrite(id, () => sendJson('PATCH', dialogPath(id), storedFields));
}

/** @public */
export function patchConversationAiField(id: string, field: string, value: unknown): Promise<unknown> {
  return patchConversation(id, { [field]: value });
}

export function patchConversationModel(id: string, model: { id: string; name: string }): Promise<unknown> {
  return patchConversation(id, { model });
}

export function deleteConversation(id: string): Promise<void> {
  return deletedOrGone(apiRequest(dialogPath(id), { method: 'DELETE' }));
}
