import { expect, test } from 'vitest';
import { chat } from '@/core/conversations/conversation.fixtures';
import { buildFastTrackRetentionDialogIds, isStaleRetentionForFastTrack } from './retentionFastTrack';

const kept = { classification: { class: 'keep', schemaVersion: 2 } };

test.each([
  ['Plans', kept, false],
  [' GREETING - hi', kept, true],
  ['Greetings', kept, false],
  ['Plans', { classification: { class: 'keep', schemaVersion: 1 } }, true],
  ['Plans', { userOverride: true }, false],
])('%j with %j is classified again: %s', (title, retention, stale) => {
  expect(isStaleRetentionForFastTrack({ title, retention })).toBe(stale);
});

test.each([
  [undefined, ['selected', 'recent', 'old', 'classified']],
  [2, ['selected', 'recent']],
  [0, []],
])('with a cap of %s the fast track is %j', (maxCount, ids) => {
  const justNow = { last_modified_timestamp: new Date().toISOString() };
  const conversations = [
    chat('classified', { retention: kept, ...justNow }),
    chat('old'),
    chat('recent', justNow),
    chat('selected', { folderId: 'f' }),
    chat('filed', { folderId: 'f' }),
    chat('robot', { metadata: { source: 'api' } }),
    chat('deleted', { retention: { softDeletedAt: 'x' } }),
  ];
  expect(
    buildFastTrackRetentionDialogIds({
      conversations,
      knownChatFolderIds: ['f'],
      selectedConversationId: ' selected ',
      maxCount,
    }),
  ).toEqual(ids);
});
