import { expect, test } from 'vitest';
import { chat, idsOf } from '@/core/conversations/conversation.fixtures';
import { user } from '@/core/messages/messages.fixtures';
import { applyServerDraftMetadataFromIndex, reconcileSidebarDraftsWithBackendIndex } from './indexMerge';
import {
  preserveInFlightMessagesOnCrossTabRefresh,
  shouldSkipInitialLoadSelectionOverwrite,
  shouldSkipSessionRestoreHydrationOverwrite,
} from './selectionGuards';

const nowMs = Date.parse('2026-06-01T12:00:00Z');
const createdAgo = (seconds: number) => ({ creation_timestamp: new Date(nowMs - seconds * 1000).toISOString() });
const draft = (id: string, age = 60) =>
  chat(id, { metadata: { is_draft: true }, draft: { prompt: 'x' }, ...createdAgo(age) });

test('drafts follow the index, except those it cannot know yet', () => {
  const rows = reconcileSidebarDraftsWithBackendIndex(
    [
      draft('sent'),
      draft('listed'),
      draft('stale'),
      draft('young', 59),
      draft('live'),
      chat('local', { saved: false }),
      draft('parked'),
      chat('sent'),
    ],
    new Set(['sent', 'listed']),
    new Set(['listed']),
    {
      nowMs,
      streamingConversationIds: new Set(['live']),
      inPlaceMaterializeFromId: 'local',
      inPlaceMaterializedDraftId: 'parked',
    },
  );
  expect(idsOf(rows)).toEqual(['sent', 'listed', 'young', 'live', 'parked']);
  expect(rows[0]).toStrictEqual(chat('sent', { metadata: {}, ...createdAgo(60) }));
});

test('the index cannot make a draft of a conversation with messages', () => {
  expect(applyServerDraftMetadataFromIndex({ is_draft: true }, {})).toEqual({ is_draft: true });
  expect(applyServerDraftMetadataFromIndex({ is_draft: true }, { is_draft: true }, { hasLocalMessages: true })).toEqual(
    {},
  );
});

test.each([
  [{}, {}, false],
  [createdAgo(59), {}, true],
  [{ ...createdAgo(59), saved: false }, {}, false],
  [{ messages: [user()] }, {}, true],
  [{}, { streamingConversationIds: new Set(['a']) }, true],
  [{}, { userInitiatedSelectionUntilMs: nowMs + 1 }, true],
  [{}, { userInitiatedSelectionUntilMs: nowMs }, false],
])('a late load and the selection, case %#', (fields, activity, isKept) => {
  const state = { selectedConversation: chat('a', fields), nowMs, ...activity };
  expect(shouldSkipInitialLoadSelectionOverwrite(state)).toBe(isKept);
  expect(shouldSkipSessionRestoreHydrationOverwrite({ ...state, restoreTargetId: 'b' })).toBe(isKept);
  expect(shouldSkipSessionRestoreHydrationOverwrite({ ...state, restoreTargetId: 'a' })).toBe(false);
});

test('an empty refresh keeps the local messages only while they are in flight', () => {
  const local = chat('a', { messages: [user()] });
  expect(
    preserveInFlightMessagesOnCrossTabRefresh(chat('a'), local, { streamingConversationIds: new Set(['a']) }).messages,
  ).toHaveLength(1);
  expect(preserveInFlightMessagesOnCrossTabRefresh(chat('a'), local).messages).toHaveLength(0);
});
