import { expect, test } from 'vitest';
import { chat, pin } from '@/core/conversations/conversation.fixtures';
import type { ListFolder } from '@/core/conversations/types';
import { buildChatListRows } from './buildChatListRows';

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

test.each([
  ['separated', 'section-multi-model multi-z multi-untitled section-chats chat-loose chat-stray'],
  ['merged', 'section-chats chat-loose chat-stray multi-untitled multi-z'],
  ['by-type', 'section-chats chat-loose chat-stray'],
])('the flat list in the mode %s', (viewMode, tail) => {
  const rows = buildChatListRows({
    conversations,
    folders,
    pinnedItems,
    sortBy: 'name-asc',
    expandedFolderIds: new Set(['home', 'work']),
    viewMode,
    multiModelDialogs: multiDialogs,
  });
  expect(rows.map(({ key }) => key).join(' ')).toBe(
    `section-pinned pinned-filed section-folders folder-home folder-empty-home folder-work folder-chat-work-filed ${tail}`,
  );
});

test('each empty section of the flat list says so', () => {
  const rows = buildChatListRows({ conversations: [], folders: [], expandedFolderIds: new Set() });
  expect(rows.filter(({ kind }) => kind === 'empty').map(({ key }) => key)).toEqual([
    'empty-pinned',
    'empty-folders',
    'empty-chats',
  ]);
});
