import { expect, test } from 'vitest';
import { chat, idsOf } from '@/core/conversations/conversation.fixtures';
import type { ChatListSort, ListFolder } from '@/core/conversations/types';
import { sortConversationsByPreference, sortFoldersByPreference } from './sorting';

const conversations = [
  chat('ten', { title: 'chat 10', last_modified_timestamp: '2026-03-01T00:00:00Z' }),
  chat('blank', { title: 'Ärger', last_user_activity_timestamp: ' ', last_modified_timestamp: '2026-09-01T00:00:00Z' }),
  chat('two', { title: 'Chat 2', last_user_activity_timestamp: '2026-04-01T00:00:00Z' }),
  chat('twin', { title: 'chat 2', last_user_activity_timestamp: '2026-04-01T02:00:00+02:00' }),
  chat('new', { title: 'New Conversation' }),
];

test.each([
  [undefined, 'new two twin ten blank'],
  ['date-asc', 'new blank ten two twin'],
  ['name-asc', 'new blank two twin ten'],
  ['name-desc', 'new ten two twin blank'],
  ['unknown', 'new ten two twin blank'],
])('conversations by %s: %s', (sort, order) => {
  expect(idsOf(sortConversationsByPreference(conversations, sort as ChatListSort)).join(' ')).toBe(order);
});

const folders: ListFolder[] = [
  { id: 'b', name: 'B' },
  { id: 'agents', name: 'Agents', type: 'agent' },
  { id: 'a', name: 'A', type: 'chat' },
  { id: 'c', name: 'C' },
];

test.each([
  [undefined, 'a b c'],
  ['unknown', 'a b c'],
  ['name-desc', 'c b a'],
  ['date-desc', 'b a c'],
])('chat folders by %s: %s', (sort, order) => {
  expect(idsOf(sortFoldersByPreference(folders, sort as ChatListSort)).join(' ')).toBe(order);
});
