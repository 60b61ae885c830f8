import { expect, test } from 'vitest';
import { chat, idsOf } from '@/core/conversations/conversation.fixtures';
import type { Conversation } from '@/core/conversations/types';
import { answer, user } from '@/core/messages/messages.fixtures';
import { HOUR_MS } from '@/core/time/units';
import {
  dedupeVisibleSidebarPlaceholderRows,
  isBrokenNewConversation,
  isVerifiedEmptyNewConversation,
  isVisibleSidebarPlaceholderRow,
} from './placeholderRows';

const placeholder = (fields: Partial<Conversation>) =>
  chat('a', { title: 'New Conversation', messagesLoaded: true, ...fields });
const hoursAgo = (hours: number) => new Date(Date.now() - hours * HOUR_MS).toISOString();

test.each<[string, Partial<Conversation>, boolean, boolean]>([
  ['empty', {}, true, true],
  ['not loaded', { messagesLoaded: undefined }, false, false],
  ['a draft', { metadata: { is_draft: true } }, false, false],
  ['answered', { messages: [user(), answer()] }, false, false],
  ['still without answer text', { messages: [user(), answer(' ')] }, true, false],
  ['answered and tracked', { messages: [user(), answer()], metadata: { llm_state: 'complete' } }, true, false],
])('a placeholder that is %s', (_, fields, visible, empty) => {
  expect(isVisibleSidebarPlaceholderRow(placeholder(fields))).toBe(visible);
  expect(isVerifiedEmptyNewConversation(placeholder(fields))).toBe(empty);
});

test('only the first of the newest visible placeholders stays', () => {
  const creation_timestamp = hoursAgo(0);
  const rows = [
    placeholder({ id: 'old', creation_timestamp: '' }),
    chat('named'),
    placeholder({ id: 'new', creation_timestamp }),
    placeholder({ id: 'twin', creation_timestamp }),
  ];
  expect(idsOf(dedupeVisibleSidebarPlaceholderRows(rows))).toEqual(['named', 'new']);
});

test.each<[Partial<Conversation>, boolean]>([
  [{}, true],
  [{ title: 'Neuer Chat' }, true],
  [{ title: 'Named' }, false],
  [{ last_modified_timestamp: hoursAgo(23) }, false],
  [{ metadata: { llm_state: 'created' } }, false],
  [{ messages: [] }, false],
  [{ messages: [user(), answer()] }, false],
  [{ messages: [user(), answer(), user()] }, true],
])('an unanswered new conversation of yesterday, case %#', (fields, broken) => {
  const conversation = placeholder({ messages: [user()], last_modified_timestamp: hoursAgo(25), ...fields });
  expect(isBrokenNewConversation(conversation, { localizedNewTitle: ' Neuer Chat' })).toBe(broken);
});
