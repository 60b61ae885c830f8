import { expect, test } from 'vitest';
import { chat, pin } from '@/core/conversations/conversation.fixtures';
import { groupChatsForChatsTab } from './chatsTab';
import { createChatFolder } from './folders';
import { groupChatsForFoldersTab } from './foldersTab';
import { buildByTypeRows, buildFoldersRows, buildMixedRows, type ChatsTabSection } from './tabRows';

const conversations = [
  chat('Plan 2', { folderId: 'work', last_modified_timestamp: '2026-01-03T00:00:00Z' }),
  chat('Plan 10', { folderId: 'gone', last_modified_timestamp: 'unreadable' }),
  chat('Zebra'),
];
const multiDialogs = [{ id: 'duel', title: 'Duel', creation_timestamp: '2026-01-01T00:00:00Z' }];
const pinnedItems = [pin('deleted', 0), pin('Zebra', 1)];
const groups = groupChatsForChatsTab({ conversations, multiDialogs, pinnedItems, sort: 'name-asc' });
const keysOf = (rows: { key: string }[]) => rows.map(({ key }) => key.replace('chat-', '')).join(', ');

test.each<[ChatsTabSection[], string]>([
  [[], 'section-pinned, Zebra, section-multiModel, multi-duel, section-basic, Plan 2, Plan 10'],
  [['pinned', 'basic'], 'section-pinned, section-multiModel, multi-duel, section-basic'],
])('by type, with %j collapsed, an empty group has no header', (collapsed, keys) => {
  expect(keysOf(buildByTypeRows(groups, new Set(collapsed)))).toBe(keys);
});

test.each([
  ['name-asc', 'multi-duel, Plan 10, Plan 2, Zebra'],
  ['name-desc', 'Zebra, Plan 2, Plan 10, multi-duel'],
  ['date-desc', 'Plan 2, Zebra, multi-duel, Plan 10'],
  ['date-asc', 'Plan 10, Zebra, multi-duel, Plan 2'],
] as const)('the mixed view sorted by %s lets a pin lead only among equals', (sort, keys) => {
  expect(keysOf(buildMixedRows(groups, sort))).toBe(keys);
});

test.each([
  [[], 'folder-empty, folder-work, unfiled-header, Zebra, Plan 10'],
  [['work', 'empty'], 'folder-empty, folder-work, Plan 2, unfiled-header, Zebra, Plan 10'],
])('the folders tab with %j expanded lists a chat whose folder is gone as unfiled', (expanded, keys) => {
  const folders = [createChatFolder('Work', 'work'), createChatFolder('Empty', 'empty')];
  const rows = buildFoldersRows(groupChatsForFoldersTab(conversations, folders), new Set(expanded), pinnedItems);
  expect(keysOf(rows)).toBe(keys);
  expect(rows.at(-2)).toMatchObject({ iconKind: 'pin', indented: false });
});
