import { expect, test } from 'vitest';
import { chat, idsOf, pin } from '@/core/conversations/conversation.fixtures';
import type { ListFolder } from '@/core/conversations/types';
import { groupChatsForChatsTab } from './chatsTab';
import { groupChatsForFoldersTab } from './foldersTab';
import { buildRecentsTabData } from './recentsTab';
import { shouldAutoLoadSidebarBatch } from './sidebarBatches';

const conversations = [
  chat('filed', { folderId: 'work' }),
  chat('stray', { folderId: 'bots' }),
  chat('loose', { last_modified_timestamp: '2026-01-03T00:00:00Z' }),
  chat('hidden', { folderId: 'work', metadata: { source: 'agent' } }),
];
const folders: ListFolder[] = [
  { id: 'work', name: 'Work' },
  { id: 'bots', name: 'Bots', type: 'agent' },
  { id: 'home', name: 'Home' },
];
const multiDialogs = [{ id: 'z', title: 'Z', creation_timestamp: '2026-01-02T00:00:00Z' }, { id: 'untitled' }];
const pinnedItems = [pin('filed', 0), pin('hidden', 1)];

test('recents mix both kinds and reach back to the cutoff itself', () => {
  const recentAt = (now: string) =>
    buildRecentsTabData({
      conversations: conversations.slice(1, 3),
      multiDialogs,
      now: Date.parse(now),
      sort: 'date-desc',
    }).map((item) => (item.kind === 'conversation' ? item.conversation.id : item.multiDialog.id));
  expect(recentAt('2026-01-04T00:00:00.000Z')).toEqual(['loose', 'z', 'stray']);
  expect(recentAt('2026-01-04T00:00:00.001Z')).toEqual(['loose', 'z']);
});

test('the chats tab puts the newest chats and the dialogs by title behind the visible pins', () => {
  const { pinned, multiModel, basic } = groupChatsForChatsTab({ conversations, pinnedItems, multiDialogs });
  expect([pinned, multiModel, basic].map(idsOf)).toEqual([['filed'], ['untitled', 'z'], ['loose', 'stray']]);
});

test('on the folders tab a chat in an agent folder is unfiled', () => {
  const tab = groupChatsForFoldersTab(conversations, folders);
  expect(tab.folders.map(({ folder, chats }) => [folder.id, idsOf(chats)])).toEqual([
    ['home', []],
    ['work', ['filed']],
  ]);
  expect(idsOf(tab.unfoldered)).toEqual(['loose', 'stray']);
});

test.each([
  [500, 500, true, true],
  [501, 500, true, false],
  [0, 500, true, false],
  [100, 500, false, false],
])('content of %i in a list of %i, with more rows: %s, loads a batch: %s', (content, list, hasMore, loads) => {
  expect(shouldAutoLoadSidebarBatch(content, list, hasMore)).toBe(loads);
});
