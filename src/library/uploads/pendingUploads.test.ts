import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { BLOCKED_STORE, sessionStore } from '@/library/drafts/sessionStore.fixtures';
import {
  bindBackgroundDraftUploadMergeStore,
  clearBackgroundDraftUploadMergesForConversation,
  dequeueBackgroundDraftUploadMerge,
  listQueuedBackgroundDraftUploadMerges,
  peekBackgroundDraftUploadMerge,
  queueBackgroundDraftUploadMerge,
  rekeyBackgroundDraftUploadMerges,
  resetBackgroundDraftUploadMergeMemory,
  resetBackgroundDraftUploadMergeQueue,
  subscribeBackgroundDraftUploadMerges,
} from './backgroundDraftUploadMerges';
import { createConversationUploadSessionRegistry } from './createConversationUploadSessionRegistry';
import {
  draftPendingUploadsBlockSend,
  resolveDraftPendingUploadBanner,
  resolvePendingUploadStatusesForFiles,
} from './draftPendingUploads';
import { resolvePendingUploadUiStatus, resolvePendingUploadUiStatusForConversationIds } from './pendingUploadStatus';

const record = (file_id: string) => ({ file_id, metadata: {} });

beforeEach(() => {
  bindBackgroundDraftUploadMergeStore(BLOCKED_STORE);
  resetBackgroundDraftUploadMergeQueue();
});

test('an upload is followed from its start, through a change of id, to its end', () => {
  const registry = createConversationUploadSessionRegistry();
  const listener = vi.fn();
  registry.subscribe(listener);
  const status = (id: string, options = {}) => resolvePendingUploadUiStatus(registry, id, 'C:\\in\\a (1).pdf', options);

  registry.end('F');
  expect(status('F', { gracePeriodActive: true }).message).toBe('Checking upload status...');
  expect(status('F', { message: 'Lost' })).toMatchObject({ message: 'Lost', isStale: true });
  registry.begin('F');
  expect(status('F').message).toBe('Uploading...');

  registry.startFileUpload('F', 'other.txt');
  expect(status('F').message).toBe('Queued');
  registry.failFileUpload('F', 'a__1_.pdf', 'Too large');
  expect(status('F')).toEqual({ phase: 'error', progress: 0, message: 'Too large', error: 'Too large', isStale: true });
  registry.updateFileUpload('F', 'a__1_.pdf', { phase: 'thinking', progress: 0, message: 'Reading' });
  expect(status('F')).toEqual({ phase: 'processing', progress: -1, message: 'Reading', isStale: false });

  registry.completeFileUpload('D', 'a__1_.pdf');
  expect(resolvePendingUploadUiStatusForConversationIds(registry, ['D', 'F'], 'a__1_.pdf').message).toBe('Ready');
  registry.rekeyConversationSessions('F', 'D');
  expect([status('D').message, status('F').message]).toEqual(['Ready', 'Upload interrupted']);
  expect([registry.inFlightCount('D'), registry.listFileUploads('D').length]).toEqual([1, 2]);
  registry.startFileUpload('', 'nameless');
  expect(listener).toHaveBeenCalledTimes(7);
});

test('a draft is blocked while its uploads are lost, and can be sent once they wait in the queue', () => {
  const registry = createConversationUploadSessionRegistry();
  const banner = (options = {}) => resolveDraftPendingUploadBanner(registry, ['', 'D'], ['a', 'b'], options);
  const readiness = { fileContents: [], queuedAttachments: [record('1')] };
  expect([banner({ gracePeriodActive: true })?.kind, banner()?.kind]).toEqual(['active', 'interrupted']);
  expect(draftPendingUploadsBlockSend(banner(), readiness)).toBe(true);

  queueBackgroundDraftUploadMerge('D', 'a', record('1'));
  const statuses = resolvePendingUploadStatusesForFiles(registry, 'D', ['a', 'b', 'c'], [{ name: 'a' }, { name: 'b' }]);
  expect(statuses).toMatchObject({ staleCount: 1, activeCount: 1 });
  expect(draftPendingUploadsBlockSend(banner())).toBe(true);
  expect(draftPendingUploadsBlockSend(banner(), readiness)).toBe(false);
});

test('the queue keeps one entry a name, outlives a reload, and leaves nothing stored when it is empty', () => {
  const store = sessionStore();
  bindBackgroundDraftUploadMergeStore(store);
  const queuedIds = () => listQueuedBackgroundDraftUploadMerges().map(({ fileContent }) => fileContent.file_id);
  queueBackgroundDraftUploadMerge('F', 'a b', record('first'));
  queueBackgroundDraftUploadMerge('D', 'a b', record('other'));
  queueBackgroundDraftUploadMerge('F', 'dir/a_b', record('second'));

  resetBackgroundDraftUploadMergeMemory();
  expect(peekBackgroundDraftUploadMerge('F', 'a b')).toBeUndefined();
  expect(queuedIds()).toEqual(['second', 'other']);

  const listener = vi.fn();
  onTestFinished(subscribeBackgroundDraftUploadMerges(listener));
  rekeyBackgroundDraftUploadMerges('F', 'D');
  expect(dequeueBackgroundDraftUploadMerge('D', 'a b')?.fileContent).toEqual(record('second'));
  clearBackgroundDraftUploadMergesForConversation('F');
  clearBackgroundDraftUploadMergesForConversation('D');
  expect([store.length, listener.mock.calls.length]).toEqual([0, 3]);
});
