/*
 * Finished uploads that wait to be merged into their draft conversation. There is one queue in a process. A host
 * with a session store binds it here: each change is then copied there, and the copy that a reload left is read
 * once, by the first operation that needs it.
 */
import { isFileContent } from '@/core/uploads/fileContent';
import type { FileContent } from '@/core/uploads/types';
import { asText, finiteNumber, recordsIn } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { normalizeDraftUploadFilename } from '@/library/drafts/attachments/pendingUploadLabels';
import { attempt, type SessionDraftStore } from '@/library/drafts/sessionDrafts';
import { createNotifier } from './createNotifier';

const STORE_KEY = 'quorvel:bg-draft-upload-merge';

type BackgroundDraftUploadMerge = {
  conversationId: string;
  fileName: string;
  fileContent: FileContent;
  queuedAt: number;
};

const { subscribe, notify } = createNotifier();
let queue: BackgroundDraftUploadMerge[] = [];
let store: SessionDraftStore | undefined;
let hasReadStore = false;

export const subscribeBackgroundDraftUploadMerges = subscribe;

export function bindBackgroundDraftUploadMergeStore(sessionStore: SessionDraftStore | undefined): void {
  store = sessionStore;
}

function findEntry(conversationId: string, fileName: string): BackgroundDraftUploadMerge | undefined {
  const name = normalizeDraftUploadFilename(fileName);
  return queue.find(
    (entry) => entry.conversationId === conversationId && normalizeDraftUploadFilename(entry.fileName) === name,
  );
}

function readStoreOnce(): void {
  if (hasReadStore || !store) return;
  hasReadStore = true;
  const lengthBefore = queue.length;
  for (const stored of recordsIn(parseJson(attempt(() => store?.getItem(STORE_KEY)) ?? ''))) {
    const [conversationId, fileName] = [asText(stored.conversationId), asText(stored.fileName)];
    const { fileContent } = stored;
    if (!conversationId || !fileName || !isFileContent(fileContent) || findEntry(conversationId, fileName)) continue;
    queue.push({ conversationId, fileName, fileContent, queuedAt: finiteNumber(stored.queuedAt) ?? Date.now() });
  }
  if (queue.length > lengthBefore) notify();
}

function commit(next: BackgroundDraftUploadMerge[]): void {
  queue = next;
  attempt(() => (next.length > 0 ? store?.setItem(STORE_KEY, JSON.stringify(next)) : store?.removeItem(STORE_KEY)));
  notify();
}

/** A second upload of the same name takes the first one's place. */
export function queueBackgroundDraftUploadMerge(
  conversationId: string,
  fileName: string,
  fileContent: FileContent,
): void {
  readStoreOnce();
  if (!conversationId || !fileName) return;
  const added = { conversationId, fileName, fileContent, queuedAt: Date.now() };
  const replaced = findEntry(conversationId, fileName);
  commit(replaced ? queue.map((entry) => (entry === replaced ? added : entry)) : [...queue, added]);
}

export function hasQueuedBackgroundDraftUploadMergeForConversationIds(
  ids: readonly string[],
  fileName: string,
): boolean {
  readStoreOnce();
  return fileName !== '' && ids.some((id) => findEntry(id, fileName));
}

export function hasQueuedBackgroundDraftUploadMerge(conversationId: string, fileName: string): boolean {
  return hasQueuedBackgroundDraftUploadMergeForConversationIds([conversationId], fileName);
}

export function listQueuedBackgroundDraftUploadMerges(): BackgroundDraftUploadMerge[] {
  readStoreOnce();
  return [...queue];
}

export function listQueuedBackgroundDraftUploadMergesForConversationIds(
  ids: readonly string[],
): BackgroundDraftUploadMerge[] {
  return listQueuedBackgroundDraftUploadMerges().filter(({ conversationId }) => ids.includes(conversationId));
}

export function listQueuedBackgroundDraftUploadMergesForConversation(id: string): BackgroundDraftUploadMerge[] {
  return queue.filter(({ conversationId }) => conversationId === id);
}

export function peekBackgroundDraftUploadMerge(conversationId: string, fileName: string): FileContent | undefined {
  return findEntry(conversationId, fileName)?.fileContent;
}

export function rekeyBackgroundDraftUploadMerges(oldId: string, newId: string): void {
  if (!newId || oldId === newId || !queue.some(({ conversationId }) => conversationId === oldId)) return;
  commit(queue.map((entry) => (entry.conversationId === oldId ? { ...entry, conversationId: newId } : entry)));
}

export function dequeueBackgroundDraftUploadMerge(
  conversationId: string,
  fileName: string,
): BackgroundDraftUploadMerge | undefined {
  const found = findEntry(conversationId, fileName);
  if (found) commit(queue.filter((entry) => entry !== found));
  return found;
}

export function clearBackgroundDraftUploadMergesForConversation(id: string): void {
  const rest = queue.filter(({ conversationId }) => conversationId !== id);
  if (rest.length < queue.length) commit(rest);
}

/** Leaves the stored copy and tells nobody, as a reload of the page does. */
export function resetBackgroundDraftUploadMergeMemory(): void {
  queue = [];
  hasReadStore = false;
}

/** Empties the stored copy too. */
export function resetBackgroundDraftUploadMergeQueue(): void {
  resetBackgroundDraftUploadMergeMemory();
  commit([]);
}
