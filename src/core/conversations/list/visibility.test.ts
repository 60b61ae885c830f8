import { expect, test } from 'vitest';
import { chat, idsOf } from '@/core/conversations/conversation.fixtures';
import type { Conversation } from '@/core/conversations/types';
import { user } from '@/core/messages/messages.fixtures';
import { overlayConversation } from './overlayConversation';
import { filterVisibleConversations } from './visibility';

test.each<[Partial<Conversation>, boolean]>([
  [{ title: ' Neue Konversation ' }, false],
  [{ title: 'Neue konversation' }, true],
  [{ title: 'New Conversation', messages: [user()] }, true],
  [{ title: 'New Conversation', metadata: { llm_state: 'complete' } }, true],
  [{ title: 'New Conversation', creation_timestamp: '2026-01-01', last_modified_timestamp: '2026-01-02' }, true],
  [{ title: 'New Conversation', metadata: { llm_state: 'created' } }, false],
  [{ title: 'New Conversation', metadata: { llm_state: 'complete' }, totalMessages: 0 }, false],
  [{ metadata: { source: 'scheduler' } }, false],
  [{ metadata: { source: 'api' } }, true],
  [{ metadata: { source: 'api', executionStatus: 'done' } }, false],
  [{ metadata: { source: 'user', agentId: 'x' } }, true],
  [{ metadata: { retention: { softDeletedAt: '2026-01-01' } } }, false],
  [{ id: '' }, false],
])('%j is shown: %s', (fields, shown) => {
  expect(filterVisibleConversations([chat('a', fields)])).toHaveLength(shown ? 1 : 0);
});

test('the open conversation is laid over its row, or leads while it has none', () => {
  const list = [chat('a'), chat('b', { hasUnreadContent: true })];
  expect(overlayConversation(list, chat('b', { title: 'Fresh' }))[1]).toMatchObject({
    title: 'Fresh',
    hasUnreadContent: true,
  });
  expect(idsOf(overlayConversation(list, chat('c')))).toEqual(['c', 'a', 'b']);
  expect(list[1]?.title).toBe('b');
});
