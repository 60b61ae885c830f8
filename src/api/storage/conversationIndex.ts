import { apiRequest } from '@/api/client/apiRequest';
import { pickList, pickRecords } from '@/api/client/responseBody';
import { normalizeConversationFromIndex } from '@/core/conversations/normalizeConversationFromIndex';
import type { Conversation, MultiDialogEntry } from '@/core/conversations/types';
import { logWarning } from '@/platform/log';

export async function fetchConversationIndex({ forceRefresh = false } = {}): Promise<Conversation[]> {
  const answer = await apiRequest(`/api/storage?type=index${forceRefresh ? '&forceRefresh=true' : ''}`);
  const rows = pickList(answer, ['conversations', 'dialogs', 'items', 'data'], 'the conversation list');
  return rows.flatMap((row) => normalizeConversationFromIndex(row) ?? []);
}

/** Never fails: these dialogs are an addition to the chat lists and must not take them down. */
export async function fetchMultiDialogIndex(): Promise<MultiDialogEntry[]> {
  try {
    const answer = await apiRequest('/api/storage?type=multi-dialog-index');
    const rows = pickRecords(answer, ['items', 'data', 'dialogs'], 'the multi-model dialogs');
    return rows.filter((row): row is MultiDialogEntry => typeof row.id === 'string');
  } catch (error) {
    logWarning('fetchMultiDialogIndex', 'failed to load multi-dialog index', error);
    return [];
  }
}
