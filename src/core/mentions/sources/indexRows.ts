import { isSoftDeletedConversation } from '@/core/conversations/list/visibility';
import { parseTime } from '@/core/time/parseTime';
import { asRecord, asText, finiteNumber, isRecord, recordsIn, type UnknownRecord } from '@/core/values/narrow';
import { idText } from './answerLists';

export const CONVERSATION_INDEX_PATH = '/api/storage?type=index';

/** What the chats and agents namespaces read of a row of the conversation index. */
export type MentionIndexRow = {
  id: string;
  title?: string;
  last_modified_timestamp?: string;
  creation_timestamp?: string;
  messageCount?: number;
  dialogFolder?: string;
  folderId?: string;
  metadata?: { agentId?: string; executionStatus?: string };
};

const folderText = (value: unknown) => (value === undefined || value === null ? undefined : idText(value));

function readRow(row: UnknownRecord): MentionIndexRow {
  const metadata = asRecord(row.metadata);
  return {
    id: idText(row.id),
    title: asText(row.title),
    last_modified_timestamp: asText(row.last_modified_timestamp),
    creation_timestamp: asText(row.creation_timestamp),
    messageCount: finiteNumber(row.messageCount),
    dialogFolder: folderText(row.dialogFolder),
    folderId: folderText(row.folderId),
    metadata: metadata && { agentId: asText(metadata.agentId), executionStatus: asText(metadata.executionStatus) },
  };
}

function listOfRows(data: unknown): unknown[] {
  if (Array.isArray(data)) return data;
  if (!isRecord(data)) return [];
  const list = [data.dialogs, data.conversations].find(Array.isArray);
  return list ?? Object.values(data).filter((value) => isRecord(value) && 'id' in value);
}

/** The index comes as a list, as a list under one of two names, or as a map of rows. It keeps deleted chats for a while. */
export function extractConversationIndex(data: unknown): MentionIndexRow[] {
  return recordsIn(listOfRows(data))
    .filter((row) => !isSoftDeletedConversation(row))
    .map(readRow);
}

/**
 * An agent's runs are conversations, and are listed in the same index.
 * @alias
 */
export const extractAgentRunIndex = extractConversationIndex;

/** Rows without a readable time come last. */
export function mostRecentFirst(rows: readonly MentionIndexRow[]): MentionIndexRow[] {
  return rows
    .map((row) => ({ row, time: parseTime(row.last_modified_timestamp) ?? Number.MIN_SAFE_INTEGER }))
    .sort((a, b) => b.time - a.time)
    .map(({ row }) => row);
}
